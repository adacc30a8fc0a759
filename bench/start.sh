#!/usr/bin/env bash
# What the game costs from outside, drawn in software on a display of its own:  bench/start.sh BUILD_FOLDER
# The window should be up within 250 ms. The first screen, waiting, may take 25 % of a core and 100 MB, the village
# 50 % and 150 MB.
set -euo pipefail
cd "$1"
port=$((20000 + RANDOM % 10000))
records=$(mktemp -d)
started=()
trap 'kill "${started[@]}" 2>/dev/null; rm -rf "$records"' EXIT

exec 3< <(exec Xvfb -displayfd 1 -screen 0 1280x800x24 2>/dev/null)
started+=($!)
read -r display <&3
export DISPLAY=:$display SDL_AUDIODRIVER=dummy VESTARN_KEY_RING=off
./practice-world --port $port >/dev/null &
started+=($!)

now() { date +%s%3N; }
start() {
	local begin
	begin=$(now)
	./vestarn --data "$records" --server "Practice:127.0.0.1:$port" >/dev/null 2>&1 &
	game=$!
	until xwininfo -name vestarn 2>/dev/null | grep -q IsViewable; do :; done
	echo "window up after $(($(now) - begin)) ms"
}
used() { awk '{print $14 + $15}' "/proc/$game/stat"; } # hundredths of a second
watch() {
	local before
	before=$(used)
	sleep 10
	echo "$1: $((($(used) - before) / 10)) % of a core, $(awk '/VmRSS/ {print int($2 / 1024)}' "/proc/$game/status") MB"
}
click() { # a place in the window, 1024 x 600
	eval "$(xdotool search --name '^vestarn$' getwindowgeometry --shell)"
	xdotool mousemove $((X + $1)) $((Y + $2)) sleep 0.1 mousedown 1 sleep 0.1 mouseup 1 sleep 2
}

for _ in 1 2 3; do
	start
	kill $game
	wait $game || true
done
start
started+=($game)
sleep 3
watch "first screen"
click 512 255 # play as a guest
xdotool type --delay 90 "walker"
click 514 570 # create the character
click 316 300 # enter the world with it
sleep 3
[ -z "${PICTURE:-}" ] || import -window root "$PICTURE"
watch "village"
