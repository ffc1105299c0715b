"""Chapter3.webm: the river is ice, and the ferry slides. Oda knocks twice; what answers gets in. (Options: see ferry.py)"""
from ferry import *
from sound import OWN

LENGTH, KNOCK_AT, COMES, BOARDS, ANSWERS, DARK = 10.2, 2.9, 3.6, 5.7, 7.1, 9.4
KNOCKS = KNOCK_AT, KNOCK_AT + KNOCK
CATCHES = ANSWERS + .66, ANSWERS + 1.04  # he throws his piano up, twice
BOW = 1130
ABOARD = {'oda': 190, 'cinderimp': 345, 'yssa': 480, 'reedarcher': 630, 'gorrum': 800}


def mountains(p, t):
    near = span(t, 0, LENGTH)
    p.c.save()
    land(p, 'backdrop-piano-pass', -200 - 160 * near, near)
    x = way(t, (0, -700), (2.4, 820, 'out'), (LENGTH, 850, 'lin'))
    # A piano aboard is felt at the other end.
    tilt = way(t, (0, -2), (1.2, 3), (2.2, -1), (2.6, 0), (BOARDS, 0), (BOARDS + .16, 9, 'out'), (BOARDS + .45, 5),
        (BOARDS + .7, 7), (ANSWERS + .3, 6.5), (LENGTH, 6.5)) + sum(4 * hop(t, k, 1, .3) for k in CATCHES)
    bump = sum(hop(t, k, 1, .2) for k in KNOCKS)
    with afloat(p, x, 945 + 5 * bump + 2.2 * tilt, tilt):
        for name, place in ABOARD.items():
            lift = sum(hop(t, k + place / 12000, 15, .2) for k in KNOCKS) if name != 'oda' else 0
            far = 1 - place / BOW
            lift += hop(t, BOARDS + .05, 150 * far, .5) + sum(hop(t, k + .02, 40 + 130 * far, .34) for k in CATCHES)
            passenger(p, name, t, place, lift, 1, KNOCK_AT)
        porter(p, t)
        hull(p, -tilt - 2 * math.sin(2 * math.pi * t / 3))
        knock(p, t, 234, 262, *KNOCKS)
        knock(p, t, BOW, 300, BOARDS, *CATCHES, size=1.8)
    snow(p, t)
    p.c.restore()
    dusk(p, t, DARK, LENGTH)


def porter(p, t):
    """Pianos have the right of way."""
    if t < COMES: return
    x = way(t, (COMES, 2450), (BOARDS - .4, 1420, 'lin'), (BOARDS, BOW, 'lin'))
    y = way(t, (COMES, 470), (BOARDS - .4, 470), (BOARDS, 346)) - hop(t, BOARDS - .4, 120, .4)
    catching = t - ANSWERS
    animation = ('Victory_01', catching) if 0 <= catching < 1.2 else ('Idle_01' if t > BOARDS else 'Walk_01', t)
    p.figure('snowporter', *animation, x, y, 165, -1)


def snow(p, t):
    for i in range(70):
        near = .35 + .65 * (i * .618 % 1)
        x = (i * 353 + 40 * math.sin(t + i) - 60 * t * near) % 2000 - 40
        p.ellipse(x, (i * 197 + 120 * t * near) % 1140 - 30, 5 * near, 5 * near, '#ffffff', .85)


def heard():
    from effects import piano_down, piano_slam
    cues = [(k, OWN['oar-knock'][0], .8) for k in KNOCKS]
    cues += [(BOARDS, piano_down, .9)] + [(k, piano_slam, .9) for k in CATCHES]
    sound('battle-pass', cues, DARK, LENGTH)


if __name__ == '__main__': run('Chapter3', mountains, LENGTH, heard)
