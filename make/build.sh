# Sourced by ./play and ./test at the top of the tree.
set -euo pipefail

read -r clang own_packages <<<"$(. /etc/os-release 2>/dev/null; [ "${ID-}" != debian ] || sed -n "s/^${VERSION_ID-} //p" make/systems)"
if [ -z "$clang" ]; then
    echo "This game runs only on Debian" $(grep -o '^[0-9]*' make/systems | sed '2,$s/^/or /') >&2
    exit 1
fi
export JOBS=${JOBS:-$(nproc)}

needed() { sed "s/\$clang/$clang/" make/packages; printf '%s\n' $own_packages; }
missing=$(LC_ALL=C comm -23 <(needed | LC_ALL=C sort) <(dpkg-query -W -f '${db:Status-Status} ${Package}\n' | sed -n 's/^installed //p' | LC_ALL=C sort -u))
if [ -n "$missing" ]; then
    # Small images leave out documentation, and with it the photos that the tests use.
    photos="DPkg::Options::=--path-include=/usr/share/doc/libdlib*"
    root=$([ "$(id -u)" = 0 ] || echo sudo)
    if [ -n "$root" ] && ! command -v sudo >/dev/null; then
        echo "Packages are missing, and there is no sudo to install them. As root, run" >&2
        echo "apt-get update && apt-get install --no-install-recommends -o '$photos'" $missing >&2
        exit 1
    fi
    echo "installing" $missing >&2
    $root apt-get -qq update
    $root env DEBIAN_FRONTEND=noninteractive apt-get -qq -o DPkg::Lock::Timeout=600 -o "$photos" \
        install -y --no-install-recommends $missing >/dev/null
fi

run_ninja() {
    if [ -t 1 ]; then
        ninja "$@"
    else
        ninja --quiet "$@" 2>&1 | grep -vE '^-- |^ninja: no work|/make/compile |/make-api |^FAILED: gen/api' || [ "${PIPESTATUS[0]}" = 0 ]
    fi
}

# is_outdated FOLDER MADE: whether the build in this folder was made at another place, or has read headers that a package has brought
# anew since. They keep their old dates, so ninja doesn't notice. Other packages may come and go.
is_outdated() {
    local updated=$(grep -avxFf <(cat $1/made 2>/dev/null) <<<"$2" | cut -d' ' -f1)
    [[ $updated != /* ]] || return 0
    [ -n "$(dpkg -L $updated 2>/dev/null | grep -xFf <(ninja -C $1 -t deps | sed -n 's/^ *\//\//p' | sort -u))" ]
}

# build test|play|quick TARGET...
build() {
    local dir=build/$1 folder TIMEFORMAT='%U %S' seconds made
    [ ! -d $dir ] || [ -w $dir ] || return 0  # another user's build

    mkdir -p $dir || {
        echo "This clone is another user's. Run this in one of your own, or have him run it here first." >&2
        exit 1
    }
    exec 9>$dir/lock
    flock -n 9 || { echo "waiting for another build" >&2; flock 9; }

    # linux-libc-dev changes with each kernel, and matters to nothing here.
    made=$(pwd -P; dpkg-query -W -f '${binary:Package} ${Version}\n' '*-dev' | grep -v '^linux-libc-dev[: ]')
    if [ "$made" != "$(cat $dir/made 2>&1)" ]; then
        if is_outdated $dir "$made"; then
            echo "compiling everything, which can take ten minutes" >&2
            rm -f $dir/made  # cmake begins by clearing the build: if it is interrupted, the next run has to start it again
            CXX=clang++-$clang cmake --fresh -S . -B $dir -G Ninja -DCONF=$1 >/dev/null
        fi
        echo "$made" >$dir/made
    fi
    [ -e build/compile_commands.json ] || ln -sf $1/compile_commands.json build  # where editors look for it

    { seconds=$({ time run_ninja -C $dir -j "$JOBS" "${@:2}" >&3 2>&4; } 2>&1); } 3>&1 4>&2
    exec 9>&-  # or the game that is started next would hold the lock
    [[ $seconds != 0[.,]* ]] || return 0  # nothing was built
    for folder in src tests sandbox; do
        printf '%s %d lines, ' $folder "$(find $folder -regex '.*\.\(cpp\|h\|api\)' -exec cat {} + 2>/dev/null | wc -l)"
    done
    awk '{ printf "built in %.0f CPU seconds\n", $1 + $2 }' <<<"$seconds"
}
