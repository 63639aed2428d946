# The player's program refuses the developer's options, and holds none of the code behind them.
set -euo pipefail

build=$1
scratch=$(mktemp -d)
trap 'rm -rf "$scratch"' EXIT

for option in --headless --bench --levels=1 --scene=Gallery; do
    if output=$("$build/plumtarrow" --data "$scratch/data" "$option" 2>&1) || [[ $output != *"not expected"* ]]; then
        echo "$option was not refused: $output"
        exit 1
    fi
done

nm --demangle "$build/plumtarrow-dev" >"$scratch/developer"
nm --demangle "$build/plumtarrow" >"$scratch/player"
for name in plum::RunScript plum::RunBenchmarks plum::Bot:: plum::ZolCrypt::; do
    if ! grep -qF "$name" "$scratch/developer" || grep -qF "$name" "$scratch/player"; then
        echo "$name must be in the developer's program, and only there"
        exit 1
    fi
done
