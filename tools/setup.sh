# Shared by ./play and ./test: brings the machine to the point where the project builds, and builds it.
# Source it from the project's root folder.

say() { printf '\033[1m%s\033[0m\n' "$*"; }

# install_packages [PACKAGES…], besides those of the project
install_packages() {
  local wanted missing as_root=()
  wanted="$(sed 's/#.*//' tools/packages) $*"
  if ! command -v dpkg-query >/dev/null; then
    say "This is not a Debian machine, so I can't install anything. The project needs:"
    echo $wanted
    return
  fi
  missing=($(comm -23 <(printf '%s\n' $wanted | sort -u) \
    <(dpkg-query -W -f='${Package} ${Status}\n' $wanted 2>/dev/null | sed -n 's/ install ok installed$//p' | sort -u)))
  [ ${#missing[@]} -eq 0 ] && return
  if [ "$(id -u)" != 0 ]; then
    command -v sudo >/dev/null || {
      say "Packages are missing and there is no sudo. As root, run:"
      echo "  apt-get install ${missing[*]}"
      exit 1
    }
    as_root=(sudo)
  fi
  say "Installing ${#missing[@]} packages that the game is built with: ${missing[*]}"
  "${as_root[@]}" apt-get -q update
  "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get -q install -y --no-install-recommends "${missing[@]}"
}

# Who has changed a file will change it again, and waits less if it is compiled alone from now on (tools/batches.cmake).
# What others have changed comes committed, and stays in batches.
compile_changes_alone() {
  local list=$1/alone alone
  mkdir -p "$1"
  [ -f "$list" ] || touch "$list"  # a new date would make CMake run
  alone=$({ git ls-files --modified --others --exclude-standard '*.cpp' || true; } | sort -u - "$list")
  [ "$alone" = "$(< "$list")" ] || echo "$alone" > "$list"
}

# build FOLDER CMAKE_OPTIONS -- TARGETS…
build() {
  local folder=$1 options=()
  shift
  while [ "$1" != -- ]; do options+=("$1"); shift; done
  shift
  compile_changes_alone "$folder"
  if [ ! -f "$folder/build.ninja" ]; then
    say "Preparing the build in $folder/"
    if ! cmake -S . -B "$folder" -G Ninja "${options[@]}" > "$folder/configure.log" 2>&1; then
      cat "$folder/configure.log"
      exit 1
    fi
  fi
  say "Building (only what has changed)"
  NINJA_STATUS='[%f of %t, %es] ' ninja -C "$folder" ${JOBS:+-j "$JOBS"} "$@"
}
