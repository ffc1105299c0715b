"""What the films of the later chapters share: the ferry, who is aboard, and the sound of the place.

NAME.py                     the film
NAME.py sheet FROM TO STEP  frames on one sheet, sheet.png
"""
import make_film
from make_film import *

DEPARTS = .7  # until then it grows light


def land(p, backdrop, x, near):
    """near: how far the camera has come, from 0 to 1."""
    p.c.translate(960, 620)
    p.c.scale(1 + .12 * near, 1 + .12 * near)
    p.c.translate(-960, -620)
    p.put(backdrop, (1, 0, 0, 1, x, 0))


@contextlib.contextmanager
def afloat(p, x, y, turn):
    """Whoever stands aboard has his feet at 346; the hull, drawn last, hides them."""
    p.c.save()
    p.c.translate(x, y)
    p.c.rotate(math.radians(turn))
    p.c.scale(.7, .7)
    p.c.translate(-660, -330)
    yield
    p.c.restore()


def hull(p, swing):
    for x in 38, 1282: p.at('lantern', x, 40, .8, swing)
    p.put('ferry-great')


def passenger(p, name, t, x, lift, looks, knocks):
    """Oda steers, or knocks; the others enjoy the view."""
    knocking = t - knocks + .2
    animation = (('Knock', knocking) if 0 <= knocking < .9 else ('Punt', t)) if name == 'oda' else ('Idle_01', t + x / 150)
    p.figure(name, *animation, x, 346 - lift, 158, looks)


def dusk(p, t, dark, length):
    p.c.set_source_rgba(*colour('#13112f', 1 - span(t, 0, DEPARTS) + span(t, dark, length)))
    p.c.paint()


def sound(music, cues, dark, length):
    """The place's own music, and what is seen of it: (when, how it is made, how loud)."""
    import kit
    import numpy as np
    tune = '%s/content/resources/Music/%s.ogg' % (os.path.dirname(HERE), music)
    raw = subprocess.check_output(['ffmpeg', '-v', 'error', '-t', str(length), '-i', tune, '-ac', '2', '-ar',
            str(kit.SR), '-f', 'f32le', '-'])
    out = np.frombuffer(raw, 'f4').reshape(-1, 2).T * 1.8
    seconds = np.arange(out.shape[1]) / kit.SR
    out *= np.clip(seconds / DEPARTS, 0, 1) * np.clip((length - seconds) / (length - dark), 0, 1)
    for at, make, loud in cues:
        heard = np.asarray(make(np.random.default_rng(7)), 'f4')
        heard = heard * loud / np.abs(heard).max()
        begin = int(at * kit.SR)
        heard = heard[:out.shape[1] - begin]
        out[:, begin:begin + len(heard)] += heard
    out = np.tanh(out)
    subprocess.run(['ffmpeg', '-v', 'error', '-y', '-f', 'f32le', '-ac', '2', '-ar', str(kit.SR), '-i', '-',
            'sound.ogg'], input=out.T.astype('f4').tobytes(), check=True)


def run(file, shot, length, make_sound):
    make_film.SHOTS, make_film.LENGTH, make_film.TURN = ((0, shot),), length, length + 1
    rehearse()
    if sys.argv[1:2] == ['sheet']:
        a, b, step = [float(v) for v in sys.argv[2:]]
        return sheet('sheet.png', [a + i * step for i in range(int((b - a) / step + 1.001))])
    make_sound()
    film('%s/content/bundles/extra_movie/%s.webm' % (os.path.dirname(HERE), file), .75)
