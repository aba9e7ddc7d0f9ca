#!/usr/bin/python3
"""Measures how well the callers are understood over the music.

Usage: understood.py [PACK]   PACK: the folder of a content pack (default: build/release/pack)

Mixes each ball's call with three places of each music, as a phone's small speaker plays them. To be on the safe side,
the music is 3 dB louder than in the game.
A speech recognizer then chooses among the 75 calls. People understand more than it does, so compare packs with it.
Needs the Debian packages ffmpeg, python3-scipy, python3-pocketsphinx (not in Debian 13) and pocketsphinx-en-us.
"""
import functools
import multiprocessing
import os
import pathlib
import subprocess
import sys
import tempfile
import zipfile

import numpy as np
from pocketsphinx.pocketsphinx import Decoder
from scipy import signal
from sphinxbase import sphinxbase  # the type of the decoder's settings

RATE = 44100
MODEL = '/usr/share/pocketsphinx/model/en-us/'
VOLUMES = {'default': .6, 'ringmaster': .8, 'captain': 1}  # as in SkinningData.h
MUSIC = ['fair', 'harbour', 'winter']
PLACES = 3
ONES = ['', *'one two three four five six seven eight nine ten eleven twelve thirteen fourteen fifteen sixteen '
        'seventeen eighteen nineteen'.split()]
TENS = ['', '', *'twenty thirty forty fifty sixty seventy'.split()]


def words(ball):
    number = ONES[ball] if ball < 20 else f'{TENS[ball // 10]} {ONES[ball % 10]}'.strip()
    return f'{"bingo"[(ball - 1) // 15]} {number}'


CALLS = [words(ball) for ball in range(1, 76)]


@functools.cache
def recognizer():
    """Returns a decoder that knows only the 75 calls."""
    with tempfile.TemporaryDirectory() as folder:
        vocabulary = set(' '.join(CALLS).split())
        with open(MODEL + 'cmudict-en-us.dict') as lines, open(folder + '/words', 'w') as out:
            out.writelines(line for line in lines if line.split()[0].split('(')[0] in vocabulary)
        pathlib.Path(folder, 'calls').write_text(
            f'#JSGF V1.0;\ngrammar calls;\npublic <call> = {" | ".join(CALLS)};\n')
        settings = Decoder.default_config()
        for name, value in {'-hmm': MODEL + 'en-us', '-dict': folder + '/words', '-jsgf': folder + '/calls',
                            '-logfn': os.devnull}.items():
            settings.set_string(name, value)
        return Decoder(settings)


def decode(mp3):
    """Returns the mean of both channels. ffmpeg lowers mono, that is the calls, by 3 dB."""
    command = ['ffmpeg', '-v', 'error', '-i', '-', '-f', 'f32le', '-ac', '2', '-ar', str(RATE), '-']
    samples = subprocess.run(command, input=mp3, capture_output=True, check=True).stdout
    return np.frombuffer(samples, np.float32).reshape(-1, 2).mean(1)


def recognize(sound):
    speaker = signal.butter(3, 500, 'high', fs=RATE, output='sos')
    heard = signal.resample_poly(signal.sosfilt(speaker, sound), 160, 441)  # to 16 kHz
    recognizer().start_utt()
    recognizer().process_raw((heard / np.abs(heard).max() * 16000).astype('<i2').tobytes(), False, True)
    recognizer().end_utt()
    best = recognizer().hyp()
    return best and best.hypstr


def missed(pack, voice, music):
    """Returns how many of the 75 calls are not understood, as a mean over the places."""
    track = decode((pack / f'sounds/music/{music}.mp3').read_bytes())
    calls = zipfile.ZipFile(pack / f'sounds/voiceover/{voice}.zip')
    places = np.random.RandomState(1)
    count = 0
    for ball, call in enumerate(CALLS, 1):
        speech = np.pad(decode(calls.read(f'number{ball:02}.mp3')) * VOLUMES[voice], int(.3 * RATE))
        for start in places.randint(0, len(track) - len(speech), PLACES):
            count += recognize(speech + track[start:start + len(speech)]) != call
    return count / PLACES


if __name__ == '__main__':
    pack = pathlib.Path(sys.argv[1] if len(sys.argv) > 1 else 'build/release/pack')
    if not (pack / 'sounds/voiceover').is_dir():
        sys.exit(__doc__)
    pairs = [(pack, voice, music) for voice in VOLUMES for music in MUSIC]
    with multiprocessing.Pool() as pool:
        for (_, voice, music), count in zip(pairs, pool.starmap(missed, pairs, 1)):
            print(f'{voice:10} over {music:7} {count:4.1f} of 75 calls not understood')
