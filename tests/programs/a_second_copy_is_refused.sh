# Two copies on one data folder would overwrite each other's progress. A kill frees the folder.
set -euo pipefail

build=$1
scratch=$(mktemp -d)
trap 'rm -rf "$scratch"' EXIT
game=("$build/plumtarrow-dev" --headless --data "$scratch/data" --scene HomeDesignScene)

coproc first { exec "${game[@]}" --set gems 1500; }
echo pause >&"${first[1]}"
read -r answer <&"${first[0]}"
[[ $answer == ok ]]
saved=$(cat "$scratch/dataplayerdata.txt")

if output=$("${game[@]}" --set gems 0 2>&1 <<<quit); then
    echo "The second copy was let in"
    exit 1
fi
[[ $output == *"already running"* && $(wc -l <<<"$output") == 1 ]]
[[ $(cat "$scratch/dataplayerdata.txt") == "$saved" ]]

kill -KILL "$first_PID"
wait || true
"${game[@]}" <<<"get gems" | grep -x 1500
