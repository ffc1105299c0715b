"""Draws pictures for sample/art in the game's hand: volumes with a contour, lit from the upper left, their shade violet.

    from drawing import *
    coin = Drawing(128, 128)
    coin.volume(oval(64, 64, 50), coin.gradient(*GOLD))
    coin.save('icons/icon-coin')

Shapes are SVG paths, or points to draw a soft line through: 'x,y x,y! …', where '!' makes a corner.
"""
import math
import os

ART = os.path.join(os.path.dirname(os.path.abspath(__file__)), '../sample/art')

INK, DUSK, LAMPLIGHT = '#1c1a3a', '#2b2560', '#ffe3a3'
# From light to dark, as a gradient takes them.
BRASS = '#fff0b8', '#f0b94a', '#a8642c'
GOLD = '#fffbd0', '#ffc83a', '#d87820'
STEEL = '#f4f8ff', '#b4bedc', '#6f74a4'
WOOD = '#d89a5c', '#a9683c', '#6f3f34'
PAPER = '#fffbea', '#f6e2b6', '#dcb87c'
RED = '#ff8a62', '#dd4a4a', '#9c284e'
TEAL = '#7fe0cc', '#2f9a9a', '#1c5a74'
GREEN = '#d4f59a', '#6ab850', '#2f7450'
VIOLET = '#ecd0ff', '#a070dc', '#553690'


def mix(color, other, share):
    """A colour with a share of another one in it."""
    channels = [(int(color[i:i + 2], 16), int(other[i:i + 2], 16)) for i in (1, 3, 5)]
    return '#' + ''.join(f'{round(a * (1 - share) + b * share):02x}' for a, b in channels)


def number(value):
    return f'{value:.1f}'.rstrip('0').rstrip('.')


def path(shape, closed=True):
    """The SVG path of a shape."""
    if shape[0] in 'Mm': return shape
    points = []
    for word in shape.split():
        x, y = map(float, word.rstrip('!').split(','))
        points.append((x, y, word.endswith('!')))

    def way(a, b):
        length = math.hypot(b[0] - a[0], b[1] - a[1]) or 1
        return (b[0] - a[0]) / length, (b[1] - a[1]) / length

    def direction(place, along):
        """A soft line passes a point in the direction from the one before to the one behind it."""
        is_end = not closed and place in (0, len(points) - 1)
        if points[place][2] or is_end: return along
        return way(points[place - 1], points[(place + 1) % len(points)])

    drawn = f'M{number(points[0][0])},{number(points[0][1])}'
    for start in range(len(points) if closed else len(points) - 1):
        end = (start + 1) % len(points)
        a, b = points[start], points[end]
        reach = math.hypot(b[0] - a[0], b[1] - a[1]) * 0.36
        leaving, coming = direction(start, way(a, b)), direction(end, way(a, b))
        corners = (a[0] + leaving[0] * reach, a[1] + leaving[1] * reach,
                   b[0] - coming[0] * reach, b[1] - coming[1] * reach, b[0], b[1])
        drawn += 'C{},{} {},{} {},{}'.format(*map(number, corners))
    return drawn + ('Z' if closed else '')


def oval(x, y, width, height=None):
    """Around a middle; the width and height are from there to the edge."""
    width, height = number(width), number(height or width)
    return f'M{number(x)},{number(y)}m-{width},0a{width},{height} 0 1 1 {2 * float(width):g},0a{width},{height} 0 1 1 -{2 * float(width):g},0Z'


def box(x, y, width, height, radius=0):
    """From its upper left corner."""
    radius = min(radius, width / 2, height / 2)
    across, down, r = number(width - 2 * radius), number(height - 2 * radius), number(radius)
    return (f'M{number(x + radius)},{number(y)}h{across}a{r},{r} 0 0 1 {r},{r}v{down}a{r},{r} 0 0 1 -{r},{r}'
            f'h-{across}a{r},{r} 0 0 1 -{r},-{r}v-{down}a{r},{r} 0 0 1 {r},-{r}Z')


def star(x, y, radius, inner, points=5, turn=-90):
    corners = []
    for corner in range(2 * points):
        angle = math.radians(turn + corner * 180 / points)
        reach = inner if corner % 2 else radius
        corners.append(f'{number(x + reach * math.cos(angle))},{number(y + reach * math.sin(angle))}!')
    return ' '.join(corners)


class Drawing:
    """One SVG file. Later shapes lie on top of earlier ones."""

    def __init__(self, width, height):
        self.width, self.height = width, height
        self.definitions, self.shapes = [], []

    def define(self, element):
        """Adds what shapes refer to; '{}' in it becomes its name, which is returned."""
        name = f'd{len(self.definitions)}'
        self.definitions.append(element.replace('{}', name))
        return name

    def gradient(self, *colors, across=False):
        """From top to bottom, or from left to right."""
        stops = ''.join(f'<stop offset="{i / (len(colors) - 1):g}" stop-color="{color}"/>' for i, color in enumerate(colors))
        end = 'x2="1" y2="0"' if across else 'x2="0" y2="1"'
        return f'url(#{self.define(f"""<linearGradient id="{{}}" {end}>{stops}</linearGradient>""")})'

    def glow(self, color, x, y, radius, strength=0.8):
        """Light that fades to all sides."""
        light = self.define(f'<radialGradient id="{{}}"><stop offset=".15" stop-color="{mix(color, "#ffffff", 0.4)}" stop-opacity="{strength}"/>'
                            f'<stop offset="1" stop-color="{color}" stop-opacity="0"/></radialGradient>')
        self.fill(oval(x, y, radius), f'url(#{light})')

    def fill(self, shape, color, opacity=1):
        self.shapes.append(f'<path d="{path(shape)}" fill="{color}"' + (f' opacity="{opacity}"' if opacity < 1 else '') + '/>')

    def line(self, points, color, width, opacity=1):
        """Without a contour, for folds and seams."""
        self.shapes.append(f'<path d="{path(points, closed=False)}" fill="none" stroke="{color}" stroke-width="{width}" stroke-linecap="round" '
                           'stroke-linejoin="round"' + (f' opacity="{opacity}"' if opacity < 1 else '') + '/>')

    def cord(self, points, color, width, contour=5.5):
        """A handle, a wire, a string."""
        self.line(points, INK, width + 2 * contour)
        self.line(points, color, width)

    def volume(self, shape, color, contour=5.5, shade=10, light=5):
        """A body: its contour outside, violet shade at the lower right, a lit edge at the upper left."""
        body = self.define(f'<path id="{{}}" d="{path(shape)}"/>')
        inside = self.define(f'<clipPath id="{{}}"><use href="#{body}"/></clipPath>')
        edge = lambda color, width, opacity, shift: (f'<use href="#{body}" stroke="{color}" stroke-width="{width}" opacity="{opacity}" '
                                                     f'transform="translate({number(shift * 0.33)},{number(shift * 0.4)})"/>' if width else '')
        self.shapes.append(f'<use href="#{body}" fill="{color}" stroke="{INK}" stroke-width="{2 * contour}" stroke-linejoin="round" paint-order="stroke"/>'
                           f'<g clip-path="url(#{inside})" fill="none">{edge(DUSK, shade, 0.38, -shade)}{edge(LAMPLIGHT, light, 0.6, light)}</g>')

    def turned(self, angle, x, y, draw):
        """What `draw` draws, turned clockwise around a point."""
        self.shapes.append(f'<g transform="rotate({angle} {x} {y})">')
        draw()
        self.shapes.append('</g>')

    def save(self, name):
        """The name has the folder: 'icons/icon-coin'."""
        with open(os.path.join(ART, name + '.svg'), 'w') as file:
            file.write(f'<svg xmlns="http://www.w3.org/2000/svg" width="{self.width}" height="{self.height}" viewBox="0 0 {self.width} {self.height}">\n'
                       '<defs>' + '\n'.join(self.definitions) + '</defs>\n' + '\n'.join(self.shapes) + '\n</svg>\n')
