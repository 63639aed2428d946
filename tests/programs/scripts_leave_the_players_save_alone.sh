# Without --data the developer's program plays, draws and saves in a folder of its own, and says which.
set -euo pipefail

build=$1
scratch=$(mktemp -d)
trap 'rm -rf "$scratch"' EXIT

export XDG_DATA_HOME=$scratch/home
printf 'wait 2\nshot %s\nquit\n' "$scratch/home.png" |
    "$build/plumtarrow-dev" --headless --scene HomeDesignScene --set level 20 2>&1 | tee "$scratch/output"

[[ -s $scratch/home.png ]]
grep -qF "$XDG_DATA_HOME/Plumtarrow-dev" "$scratch/output"
[[ $(ls "$XDG_DATA_HOME") == Plumtarrow-dev ]]
[[ -n $(find "$XDG_DATA_HOME" -name '*playerdata.txt') ]]
