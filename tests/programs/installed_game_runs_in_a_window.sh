# Installs the player's program, plays it in a real window for a few seconds, and ends it as a desktop would.
set -euo pipefail

build=$1
scratch=$(mktemp -d)
trap 'rm -rf "$scratch"' EXIT

cmake --install "$build" --prefix "$scratch/game" >/dev/null
cd "$scratch"

# The graphics driver keeps its memory to the end, which the leak checker would report.
export ASAN_OPTIONS=detect_leaks=0
# The seconds count from its first note, because a busy machine takes long to start it.
SDL_VIDEODRIVER=x11 SDL_AUDIODRIVER=dummy xvfb-run --auto-servernum --server-args='-screen 0 800x600x24' bash -ec '
    game/bin/plumtarrow --data data &
    until [[ -s data/journal.txt ]]; do kill -0 $!; sleep 0.2; done
    echo "It has started"
    sleep 3
    kill $!
    wait $!' 2>&1 | tee output

[[ $(<output) == "It has started" ]]
