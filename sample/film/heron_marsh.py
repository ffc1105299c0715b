"""Chapter2.webm: the ferry goes up the river. Oda knocks twice; what answers comes from above. (Options: see ferry.py)"""
from ferry import *
from sound import OWN

LENGTH, KNOCK_AT, LANDS, ANSWERS, DARK = 9.5, 3.4, 5.3, 6.5, 8.7
KNOCKS, PECKS = (KNOCK_AT, KNOCK_AT + KNOCK), (ANSWERS, ANSWERS + KNOCK)
ABOARD = {'oda': 190, 'slinger': 360, 'quill': 490, 'pepperer': 672, 'gorrum': 862, 'gatewarden': 1052}


def marsh(p, t):
    near = span(t, 0, LENGTH)
    p.c.save()
    land(p, 'backdrop-heron-marsh', -150 - 190 * near, near)
    heavy = sum(14 * hop(t, k, 1, .24) for k in PECKS)
    bump = sum(hop(t, k, 1, .2) for k in KNOCKS)
    rock = math.sin(2 * math.pi * t / 3)
    x = way(t, (0, 120), (4, 800, 'out'), (LENGTH, 870, 'lin'))
    with afloat(p, x, 985 + 5 * rock + 5 * bump + heavy, 1.2 + .7 * rock + .12 * heavy):
        for name, place in ABOARD.items():
            lift = sum(hop(t, k + place / 12000, 15, .2) for k in KNOCKS) if name != 'oda' else 0
            lift += hop(t, LANDS + place / 9000, 46, .34)
            passenger(p, name, t, place, lift, 1 if name in ('oda', 'gorrum') or t < ANSWERS else -1, KNOCK_AT)
        hull(p, -2.5 * rock - .4 * heavy)
        knock(p, t, 234, 262, *KNOCKS)
        heron(p, t)
        knock(p, t, 1255, 20, *PECKS, size=1.4)
    p.c.restore()
    dusk(p, t, DARK, LENGTH)


def heron(p, t):
    """Down from the moon, to peck at the other end of the boat."""
    comes = LANDS - 1.5
    if t < comes: return
    w = span(t, comes, LANDS, 'out')
    pecks = sum(hop(t, k - .1, 26, .2) for k in PECKS)
    p.figure('heronrider', 'Idle_01', t, 2260 - 790 * w - pecks, -700 + 1300 * w + pecks, 170, -1)


def heard():
    cues = [(k, OWN['oar-knock'][0], .8) for k in KNOCKS] + [(k, OWN['door-knock'][0], .8) for k in PECKS]
    sound('battle-marsh', cues, DARK, LENGTH)


if __name__ == '__main__': run('Chapter2', marsh, LENGTH, heard)
