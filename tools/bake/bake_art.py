"""Bakes assets/art into atlases: art/<atlas>.json and its pages. docs/art.md describes sources and output.

The cache works on three levels: all sources together, each atlas, each picture.
"""

import json
import os
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

from art_outline import outline_of
from art_pages import largest_side, pack
from art_shape import shape_of
from art_sources import Sprite, load_atlases, source_files
from baking import BakeError, Cache, content_hash, remove_stale, run_baker, write_if_changed

BAKER_FILES = [Path(__file__), *sorted(Path(__file__).parent.glob("art_*.py"))]
BAKER_VERSION = content_hash(*(path.read_bytes() for path in BAKER_FILES))


def cached_files(cache: Cache, key: str, make) -> dict[str, str]:
    """A set of output files, as file name -> cache key. It is rebuilt if any of them is missing."""
    known = cache.get(key)
    if known is not None:
        files = json.loads(known)
        if all(cache.path(file_key).is_file() for file_key in files.values()):
            return files
    files = make()
    cache.put(key, json.dumps(files).encode())
    return files


def store(cache: Cache, data: bytes) -> str:
    key = content_hash(data)
    cache.put(key, data)
    return key


def pack_atlas(atlas: str, sprites: list[Sprite], cache: Cache, workers) -> dict[str, str]:
    for sprite in sprites:
        limit = largest_side(sprite.alone)
        if max(sprite.texels) > limit:
            raise BakeError(sprite.source, f"{sprite.name} is over {limit} texels long; lower its resolution")

    images = dict(workers.map(lambda sprite: (sprite.name, sprite.render(cache)), sprites))
    pages, places = pack(images, alone={sprite.name for sprite in sprites if sprite.alone})
    entries = {}
    for sprite in sprites:
        page, rect = places[sprite.name]
        image = images[sprite.name]
        measures = {"outline": outline_of(image), **shape_of(image)}
        entries[sprite.name] = {"page": page, "rect": rect, **sprite.facts, **measures}

    names = [f"{atlas}_{index}.png" for index in range(len(pages))]
    index = {
        "pages": [{"file": name, "size": page.size()} for name, page in zip(names, pages)],
        "sprites": dict(sorted(entries.items())),
    }
    files = dict(zip(names, workers.map(lambda page: store(cache, page.png()), pages)))
    files[f"{atlas}.json"] = store(cache, json.dumps(index, separators=(",", ":")).encode())
    return files


def bake_atlases(sources: Path, cache: Cache) -> dict[str, str]:
    atlases = load_atlases(sources)

    def bake_atlas(atlas):
        sprites = atlases[atlas]
        contents = [
            (sprite.name, sprite.svg, sprite.texels, sprite.alone, sprite.facts) for sprite in sprites
        ]
        key = content_hash("atlas", BAKER_VERSION, atlas, contents)
        return cached_files(cache, key, lambda: pack_atlas(atlas, sprites, cache, workers))

    # Atlases wait for their pictures, so the two cannot share one pool.
    with ThreadPoolExecutor(os.cpu_count()) as workers, ThreadPoolExecutor(3) as packers:
        return {name: key for files in packers.map(bake_atlas, atlases) for name, key in files.items()}


def bake(sources: Path, out: Path, cache: Cache):
    # The round pictures of the room pages are put together from the rooms' data.
    inputs = [*source_files(sources), *sorted(sources.parent.glob("data/rooms/*.json"))]
    texts = [part for path in inputs for part in (path.relative_to(sources.parent), path.read_bytes())]
    key = content_hash("art", BAKER_VERSION, *texts)
    files = cached_files(cache, key, lambda: bake_atlases(sources, cache))

    folder = out / "art"
    for name, file_key in files.items():
        write_if_changed(folder / name, cache.get(file_key))
    remove_stale(folder, (folder / name for name in files))


if __name__ == "__main__":
    run_baker(__doc__, bake)
