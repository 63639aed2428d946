# shellcheck shell=bash
# What ./play and ./test share: installing packages and building. Both set ROOT before they read this file.
# Everything here writes to standard error and reads nothing: standard input and output belong to the game.

# apt-get ends itself on Ctrl-C, but not the script that started it.
trap 'exit 130' INT

# Debian's own tools come first. Those of conda or Homebrew look for libraries elsewhere.
PATH=/usr/bin:$PATH

say() {
    echo "$*" >&2
}

fail() {
    say "$*"
    exit 1
}

# With sudo, the build folder would belong to root, and every later build as oneself would fail.
refuse_sudo() {
    [[ $EUID != 0 || -z ${SUDO_USER:-} || $(stat -c %u "$ROOT") == 0 ]] ||
        fail "Run this without sudo. It asks for sudo itself when packages are missing."
}

# wait_for_turn FOLDER: two commands at once would spoil each other's build. `build` ends the turn.
wait_for_turn() {
    mkdir -p "$1"
    exec 9<"$1"
    # 1 says that another command has it, and any other code that the file system has no locks.
    if flock --nonblock 9 2>/dev/null; (($? == 1)); then
        say "Waiting for another ./play or ./test, which is building here"
        flock 9
    fi
}

missing_packages() {
    local wanted
    mapfile -t wanted < <(grep -hEv '^\s*(#|$)' "$@" | sort -u)
    comm -23 <(printf '%s\n' "${wanted[@]}") <(
        dpkg-query --show --showformat '${db:Status-Status} ${Package}\n' "${wanted[@]}" 2>/dev/null |
            sed -n 's/^installed //p' | sort -u
    )
}

# install_missing_packages LIST...: each list is a file with one package a line.
install_missing_packages() {
    # On other systems the packages have other names; CMake then says what it cannot find.
    command -v dpkg-query >/dev/null || return 0

    local missing
    mapfile -t missing < <(missing_packages "$@")
    ((${#missing[@]} > 0)) || return 0

    say "Installing missing packages: ${missing[*]}"
    local apt=(env DEBIAN_FRONTEND=noninteractive apt-get -q -o DPkg::Lock::Timeout=120)
    if ((EUID != 0)); then
        if ! command -v sudo >/dev/null || ! sudo true </dev/null; then
            say "Without sudo, run this as root:"
            fail "apt-get update; apt-get install --no-install-recommends ${missing[*]}"
        fi
        apt=(sudo "${apt[@]}")
    fi

    "${apt[@]}" update </dev/null >&2 || say "The package lists could not be updated; trying the old ones."
    "${apt[@]}" install -y --no-install-recommends "${missing[@]}" </dev/null >&2 ||
        fail "The packages could not be installed."
}

# The build folder of a preset of CMakePresets.json.
folder_of() {
    if [[ $1 == release ]]; then
        echo "$ROOT/build"
    else
        echo "$ROOT/build-$1"
    fi
}

# configure PRESET: runs CMake unless the preset's folder is already set up.
configure() {
    local preset=$1 folder cache arguments=() output
    folder=$(folder_of "$preset")
    cache=$folder/CMakeCache.txt

    # A checkout that was moved or copied brings a cache that still points at the old place.
    if [[ ! $folder/build.ninja -nt $ROOT/CMakePresets.json ]] ||
        ! grep -qsxF "CMAKE_HOME_DIRECTORY:INTERNAL=$ROOT" "$cache"; then
        arguments=(--fresh)
    fi
    if [[ ${CI:-} == true ]] && { ((${#arguments[@]} > 0)) || ! grep -qx 'PLUMTARROW_WERROR:BOOL=ON' "$cache"; }; then
        arguments+=(-DPLUMTARROW_WERROR=ON)
    fi
    ((${#arguments[@]} > 0)) || return 0

    say "Configuring ${folder#"$ROOT"/}"
    output=$(cmake -S "$ROOT" --preset "$preset" "${arguments[@]}" </dev/null 2>&1) || fail "$output"
}

# One compiler a core, but no more than the memory holds.
build_jobs() {
    local cores fitting
    cores=$(nproc)
    fitting=$(awk '/^MemTotal:/ { print int($2 / 900000) + 1 }' /proc/meminfo)
    echo "${CMAKE_BUILD_PARALLEL_LEVEL:-$((cores < fitting ? cores : fitting))}"
}

# Passes Ninja's output on without what it says even when it has nothing to do.
# On a terminal the progress stays on one line.
show_progress() {
    local line wipe=
    while IFS= read -r line; do
        case $line in
            *"Re-checking globbed directories"* | "ninja: no work to do"* | "ninja: Entering"*) continue ;;
        esac
        if [[ -t 1 && $line == \[[0-9]*/[0-9]*\]* ]]; then
            wipe=$'\r\e[K'
            printf '%s%.79s' "$wipe" "$line"
        else
            printf '%s%s\n' "$wipe" "$line"
            wipe=
        fi
    done
    printf '%s' "$wipe"
}

# ccache stops the compiler when it cannot write its folder.
can_cache() {
    local folder
    folder=$(ccache --get-config cache_dir 2>/dev/null) && mkdir -p "$folder" 2>/dev/null && [[ -w $folder ]]
}

# build FOLDER TARGET...
build() {
    local folder=$1
    shift
    can_cache || export CCACHE_DISABLE=1
    NINJA_STATUS='[%f/%t] ' ninja -C "$folder" -j "$(build_jobs)" "$@" </dev/null 2>&1 | show_progress >&2 ||
        fail "The build failed."
    exec 9<&-
}
