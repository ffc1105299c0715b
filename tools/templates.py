"""How templates are written."""
import json


def written(value, indent=''):
    """JSON with an object on one line where there is room."""
    line = json.dumps(value, ensure_ascii=False).replace('{', '{ ').replace('}', ' }').replace('{  }', '{}')
    if len(indent + line) <= 130 or not isinstance(value, dict): return line
    members = {key: member for key, member in value.items() if key != 'children'}
    parts = [f'{json.dumps(key)}: {written(member, indent + "  ")}' for key, member in members.items()]
    if 'children' in value:
        inner = f',\n{indent}    '.join(written(child, indent + '    ') for child in value['children'])
        parts.append(f'"children": [\n{indent}    {inner}\n{indent}  ]')
    lines = ['']
    for part in parts:
        if lines[-1] and len(indent) + len(lines[-1]) + len(part) > 126 or part.startswith('"children"'): lines.append('')
        lines[-1] += (', ' if lines[-1] else '') + part
    return '{ ' + f',\n{indent}  '.join(line for line in lines if line) + ' }'
