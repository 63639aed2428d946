"""Reads where a room's pictures stand."""

import json
from pathlib import Path


ROOM_DATA = Path(__file__).resolve().parents[2] / "data" / "rooms"


def layers_of(room, choose_look):
    """The room's layers from back to front. `choose_look()` gives each item's look: 1 to 3, or 0 for worn."""
    data = json.loads((ROOM_DATA / f"{room}.json").read_text())
    layers = list(data["background"])
    for item in data["items"]:
        look = choose_look()
        for visual in item["subVisuals"]:
            shown = [visual.get("defaultVariant"), *visual["collectionOfVariant"]][look]
            if shown:
                layers.append({**shown, "order": visual["order"]})
    return sorted(layers, key=lambda layer: layer["order"])
