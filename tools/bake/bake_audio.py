"""Bakes music and effects from text to Ogg Vorbis, all levelled to one loudness."""

import json
import os
import re
import subprocess
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

import numpy

from audio_sources import Clip, Layer, read_sources
from baking import BakeError, Cache, content_hash, remove_stale, run_baker, write_if_changed

RATE = 44100
SOUND_FONT = "/usr/share/sounds/sf2/TimGM6mb.sf2"

# In decibels below full scale. Many sounds play at once, so each leaves room for the others.
EFFECT_LOUDNESS = -20
MUSIC_LOUDNESS = -29
HIGHEST_PEAK = -7

# An effect is as loud as its loudest moment; music as the level that it keeps.
EFFECT_WINDOW_SECONDS = 0.1
MUSIC_WINDOW_SECONDS = 1.0
REVERB_TAIL_SECONDS = 2.5
INAUDIBLE_TAIL = -42


def gain(decibels: float) -> float:
    return 10 ** (decibels / 20)


def run(command: list, origin: str, data: bytes = b"") -> bytes:
    try:
        done = subprocess.run([str(word) for word in command], input=data, capture_output=True)
    except FileNotFoundError:
        raise BakeError(origin, f"{command[0]} is not installed") from None
    if done.returncode != 0:
        raise BakeError(origin, " ".join((done.stderr or done.stdout).decode(errors="replace").split()[:40]))
    return done.stdout


def raw_format(channels: int) -> list:
    return ["-t", "f32", "-r", RATE, "-c", channels]


def sox(samples: numpy.ndarray, effects: str, origin: str) -> numpy.ndarray:
    """Samples are rows of one value for each channel."""
    raw = raw_format(samples.shape[1])
    output = run(["sox", *raw, "-", *raw, "-", *effects.split()], origin, samples.astype("f4").tobytes())
    return numpy.frombuffer(output, "f4").reshape(-1, samples.shape[1])


def play_notation(layer: Layer) -> numpy.ndarray:
    # Nothing goes to the disk: on a full one, fluidsynth would write half a tune and report success.
    with open(os.memfd_create("midi"), "rb") as file:
        midi = f"/proc/{os.getpid()}/fd/{file.fileno()}"
        # abc2midi reports a wrong note or a bar of the wrong length, and then succeeds.
        report = run(["abc2midi", "stdin", "-o", midi], layer.origin, layer.notation.encode())
        if complaint := re.search(r"^(?:Error|Warning)[^:]*: *(.*)", report.decode(errors="replace"), re.M):
            raise BakeError(layer.origin, complaint[1])

        dry = ["--reverb=no", "--chorus=no", "--gain=0.5", f"--sample-rate={RATE}"]
        to_output = ["-T", "raw", "-O", "float", "-F", "-"]
        played = run(["fluidsynth", "-niq", *dry, *to_output, SOUND_FONT, midi], layer.origin)
    return numpy.frombuffer(played, "f4").reshape(-1, 2).mean(axis=1, keepdims=True)


def play_recipe(layer: Layer) -> numpy.ndarray:
    # -R makes the same noise every time.
    command = ["sox", "-R", "-r", RATE, "-n", *raw_format(1), "-", *layer.recipe.split()]
    return numpy.frombuffer(run(command, layer.origin), "f4").reshape(-1, 1)


def loudness(samples: numpy.ndarray, is_music: bool) -> float:
    window = round(RATE * (MUSIC_WINDOW_SECONDS if is_music else EFFECT_WINDOW_SECONDS))
    energy = numpy.cumsum(numpy.pad(numpy.square(samples, dtype="f8").mean(axis=1), window))
    levels = numpy.sqrt((energy[window:] - energy[:-window])[::100] / window)
    if not is_music or levels.max() == 0:
        return levels.max()
    return numpy.median(levels[levels > levels.max() * gain(-12)])


def mix(clip: Clip) -> numpy.ndarray:
    """Brings every layer to the same loudness first, so that its `level` means what it says."""
    is_music = clip.loop_seconds > 0
    placed = []
    for layer in clip.layers:
        samples = play_notation(layer) if layer.notation else play_recipe(layer)
        measured = loudness(samples, is_music)
        if measured < gain(-90):
            raise BakeError(layer.origin, "makes no sound")

        samples = samples * (gain(layer.level - 32) / measured)
        if is_music:
            samples = samples * numpy.sqrt([1 - layer.pan, 1 + layer.pan], dtype="f4")
        placed.append((round(layer.start * RATE), samples))

    length = max(start + len(samples) for start, samples in placed) + round(REVERB_TAIL_SECONDS * RATE)
    mixed = numpy.zeros((length, 2 if is_music else 1), "f4")
    for start, samples in placed:
        mixed[start : start + len(samples)] += samples
    return mixed


def close_loop(samples: numpy.ndarray, seconds: float) -> numpy.ndarray:
    """Lays what rings on after the last bar over the first, as it would sound on a second pass."""
    length = round(seconds * RATE)
    whole_passes = numpy.pad(samples, ((0, -len(samples) % length), (0, 0)))
    return whole_passes.reshape(-1, length, samples.shape[1]).sum(axis=0)


def trim(samples: numpy.ndarray, clip: Clip) -> numpy.ndarray:
    """Drops the silence at both ends, and fades the cuts so that they do not click."""
    size = numpy.abs(samples[:, 0])
    audible = numpy.flatnonzero(size > size.max() * gain(INAUDIBLE_TAIL))
    samples = samples[max(audible[0] - 64, 0) : audible[-1] + RATE // 20]
    samples = samples[: round(clip.length * RATE)].copy()
    fade_out = round(clip.fade * RATE) or len(samples) // 2
    samples[:64, 0] *= numpy.linspace(0, 1, 64)
    samples[-fade_out:, 0] *= numpy.cos(numpy.linspace(0, numpy.pi / 2, fade_out)) ** 2
    return samples


def render(clip: Clip) -> bytes:
    is_music = clip.loop_seconds > 0
    room = f"reverb {clip.room} 60 70 100 12 -4" if clip.room else ""
    samples = sox(mix(clip), f"highpass 45 treble -4 5000 lowpass 10000 {room}", clip.origin)
    samples = close_loop(samples, clip.loop_seconds) if is_music else trim(samples, clip)

    wanted = gain((MUSIC_LOUDNESS if is_music else EFFECT_LOUDNESS) + clip.level)
    samples *= min(wanted / loudness(samples, is_music), gain(HIGHEST_PEAK) / numpy.abs(samples).max())

    raw = ["--raw", f"--raw-rate={RATE}", f"--raw-chan={samples.shape[1]}"]
    command = ["oggenc", "--quiet", "--quality=5", "--serial=1", *raw, "-"]
    return run(command, clip.origin, numpy.round(samples * 32767).astype("<i2").tobytes())


def length_in_seconds(ogg: bytes) -> float:
    """The header of an Ogg stream's last page counts the samples up to its end."""
    last_page = ogg.rindex(b"OggS\0")
    return round(int.from_bytes(ogg[last_page + 6 : last_page + 14], "little") / RATE, 4)


def bake(sources: Path, out: Path, cache: Cache):
    clips, aliases = read_sources(sources)
    baker = Path(__file__).read_bytes()

    def bake_clip(clip: Clip) -> bytes:
        return cache.get_or_make(content_hash(baker, repr(clip)), lambda: render(clip))

    with ThreadPoolExecutor(len(os.sched_getaffinity(0))) as pool:
        oggs = dict(zip(clips, pool.map(bake_clip, clips.values())))

    lengths = {name: length_in_seconds(ogg) for name, ogg in oggs.items()}
    lengths |= {name: lengths[original] for name, original in aliases.items()}

    folder = out / "audio"
    files = {folder / f"{name}.ogg": ogg for name, ogg in oggs.items()}
    files[folder / "clips.json"] = json.dumps(lengths, indent=1).encode()
    files[folder / "aliases.json"] = json.dumps(aliases, indent=1).encode()
    for path, data in files.items():
        write_if_changed(path, data)
    remove_stale(folder, files)


if __name__ == "__main__":
    run_baker(__doc__, bake)
