"""Chapter2.webm: the ferry goes up the river. Oda knocks twice; what answers comes from above.

heron_marsh.py                     the film
heron_marsh.py sheet FROM TO STEP  frames on one sheet, sheet.png
"""
import make_film
from make_film import *

LENGTH, KNOCK_AT, LANDS, ANSWERS, DARK = 9.5, 3.4, 5.3, 6.5, 8.7
ABOARD = {'oda': 190, 'slinger': 360, 'quill': 490, 'pepperer': 672, 'gorrum': 862, 'gatewarden': 1052}


def marsh(p, t):
    near = span(t, 0, LENGTH)
    p.c.save()
    p.c.translate(960, 620)
    p.c.scale(1 + .12 * near, 1 + .12 * near)
    p.c.translate(-960, -620)
    p.put('backdrop-heron-marsh', (1, 0, 0, 1, -150 - 190 * near, 0))
    knocks, answers = [KNOCK_AT, KNOCK_AT + KNOCK], [ANSWERS, ANSWERS + KNOCK]
    heavy = sum(14 * hop(t, k, 1, .24) for k in answers)
    bump = sum(hop(t, k, 1, .2) for k in knocks)
    rock = math.sin(2 * math.pi * t / 3)
    p.c.save()
    p.c.translate(way(t, (0, 120), (4, 800, 'out'), (LENGTH, 870, 'lin')), 985 + 5 * rock + 5 * bump + heavy)
    p.c.rotate(math.radians(1.2 + .7 * rock + .12 * heavy))
    p.c.scale(.7, .7)
    p.c.translate(-660, -330)
    for name, x in ABOARD.items():
        lift = sum(hop(t, k + x / 12000, 15, .2) for k in knocks) if name != 'oda' else 0
        lift += hop(t, LANDS + x / 9000, 46, .34)
        looks = 1 if name in ('oda', 'gorrum') or t < ANSWERS else -1
        knocking = t - KNOCK_AT + .2
        animation = (('Knock', knocking) if 0 <= knocking < .9 else ('Punt', t)) if name == 'oda' else ('Idle_01',
            t + x / 150)
        p.figure(name, *animation, x, 346 - lift, 158, looks)
    for x in 38, 1282: p.at('lantern', x, 40, .8, -2.5 * rock - .4 * heavy)
    p.put('ferry-great')
    knock(p, t, 234, 262, *knocks)
    heron(p, t)
    knock(p, t, 1255, 20, *answers, size=1.4)
    p.c.restore()
    p.c.restore()
    p.c.set_source_rgba(*colour('#13112f', 1 - span(t, 0, .7) + span(t, DARK, LENGTH)))
    p.c.paint()


def heron(p, t):
    """Down from the moon, to peck at the other end of the boat."""
    comes = LANDS - 1.5
    if t < comes: return
    w = span(t, comes, LANDS, 'out')
    pecks = hop(t, ANSWERS - .1, 26, .2) + hop(t, ANSWERS + KNOCK - .1, 26, .2)
    p.figure('heronrider', 'Idle_01', t, 2260 - 790 * w - pecks, -700 + 1300 * w + pecks, 170, -1)


def sound():
    """The marsh's own music, and what is seen of it."""
    import sound as effects
    import kit
    import numpy as np
    music = os.path.dirname(HERE) + '/content/resources/Music/battle-marsh.ogg'
    raw = subprocess.check_output(['ffmpeg', '-v', 'error', '-t', str(LENGTH), '-i', music, '-ac', '2', '-ar',
            str(kit.SR), '-f', 'f32le', '-'])
    out = np.frombuffer(raw, 'f4').reshape(-1, 2).T * 1.8
    seconds = np.arange(out.shape[1]) / kit.SR
    out *= np.clip(seconds / .7, 0, 1) * np.clip((LENGTH - seconds) / (LENGTH - DARK), 0, 1)
    for at, name, loud in ((KNOCK_AT, 'oar-knock', .8), (KNOCK_AT + KNOCK, 'oar-knock', .8),
            (ANSWERS, 'door-knock', .8), (ANSWERS + KNOCK, 'door-knock', .8)):
        heard = np.asarray(effects.OWN[name][0](np.random.default_rng(7)), 'f4')
        heard = heard * loud / np.abs(heard).max()
        begin = int(at * kit.SR)
        heard = heard[:out.shape[1] - begin]
        out[:, begin:begin + len(heard)] += heard
    out = np.tanh(out)
    subprocess.run(['ffmpeg', '-v', 'error', '-y', '-f', 'f32le', '-ac', '2', '-ar', str(kit.SR), '-i', '-',
            'sound.ogg'], input=out.T.astype('f4').tobytes(), check=True)


make_film.SHOTS, make_film.LENGTH, make_film.TURN = ((0, marsh),), LENGTH, LENGTH + 1

if __name__ == '__main__':
    rehearse()
    if sys.argv[1:2] == ['sheet']:
        a, b, step = [float(v) for v in sys.argv[2:]]
        sheet('sheet.png', [a + i * step for i in range(int((b - a) / step + 1.001))])
    else:
        sound()
        film(os.path.dirname(HERE) + '/content/bundles/extra_movie/Chapter2.webm', .75)
