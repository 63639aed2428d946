# Installs the player's program, plays it in a real window for a few seconds, and ends it as a desktop would.
set -euo pipefail

build=$1
scratch=$(mktemp -d)
trap 'rm -rf "$scratch"' EXIT

cmake --install "$build" --prefix "$scratch/game" >/dev/null
cd "$scratch"

# The graphics driver keeps its memory to the end, which the leak checker would report.
export ASAN_OPTIONS=detect_leaks=0
SDL_VIDEODRIVER=x11 SDL_AUDIODRIVER=dummy xvfb-run --auto-servernum --server-args='-screen 0 800x600x24' \
    timeout --preserve-status 6 game/bin/plumtarrow --data "$scratch/data" >output 2>&1 || failed=1

cat output
[[ ! -v failed && ! -s output ]]
[[ -n $(ls data) ]]
