# Shared by ./play and ./test: installs what is missing and builds.

say() { printf '\033[1m%s\033[0m\n' "$*"; }

install_packages() {
	local wanted missing=()
	wanted=$(grep -v '^#' tools/packages.txt)
	for package in $wanted; do
		[ "$(dpkg-query -W -f='${db:Status-Status}' "$package" 2>/dev/null)" = installed ] || missing+=("$package")
	done
	[ ${#missing[@]} -eq 0 ] && return
	say "Installing ${#missing[@]} packages: ${missing[*]}"
	local as_root=()
	[ "$(id -u)" -eq 0 ] || as_root=(sudo)
	"${as_root[@]}" apt-get update -q
	"${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -q --no-install-recommends "${missing[@]}"
}

# Another clone of the project finds what this one has compiled.
export CCACHE_BASEDIR=$PWD CCACHE_NOHASHDIR=1

# build FOLDER [cmake options]
build() {
	local folder=$1
	shift
	[ -f "$folder/build.ninja" ] || say "Preparing $folder"
	cmake -S . -B "$folder" -G Ninja -DCMAKE_CXX_COMPILER_LAUNCHER=ccache "$@" >"$folder.log" 2>&1 || {
		cat "$folder.log"
		return 1
	}
	rm -f "$folder.log"
	say "Building"
	cmake --build "$folder"
}

# Names the files that differ from .clang-format.
check_format() {
	command -v clang-format >/dev/null || return 0
	local differing
	differing=$(find assets bench practice src tests -path tests/scratch -prune -o \( -name '*.cpp' -o -name '*.h' \) -print0 |
		xargs -0 -P "$(nproc)" -I{} sh -c 'clang-format "$1" | cmp -s - "$1" || echo "$1"' _ {} | sort)
	[ -z "$differing" ] || say "These differ from .clang-format:"$'\n'"$differing"
}
