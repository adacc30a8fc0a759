#!/usr/bin/env bash
# What the game costs from outside, drawn in software on a display of its own:
#   bench/start.sh BUILD_FOLDER [options of the game]
# The window should be up within 250 ms; the waiting first screen takes at most 25 % of a core and 100 MB.
set -euo pipefail
game=$1/vestarn
shift
work=$(mktemp -d)
exec 3< <(exec Xvfb -displayfd 1 -screen 0 1280x800x24 2>"$work/display")
display=$!
trap 'kill ${running:-} $display 2>/dev/null; rm -rf "$work"' EXIT
read -r number <&3
export DISPLAY=:$number SDL_AUDIODRIVER=dummy VESTARN_KEY_RING=off

now() { date +%s%3N; }
cpu() { awk '{print $14 + $15}' "/proc/$running/stat"; } # hundredths of a second

for run in first second third; do
	begin=$(now)
	"$game" --data "$work/records" "$@" >"$work/log" 2>&1 &
	running=$!
	until xwininfo -name vestarn 2>/dev/null | grep -q IsViewable; do :; done
	echo "$run start: window up after $(($(now) - begin)) ms"
	[ "$run" = third ] || { kill $running; wait $running || true; }
done
sleep 5
before=$(cpu)
sleep "${SECONDS_WATCHED:-10}"
echo "first screen: $((($(cpu) - before) / ${SECONDS_WATCHED:-10})) % of a core, $(($(awk '/VmRSS/ {print $2}' /proc/$running/status) / 1024)) MB"
