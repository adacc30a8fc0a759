#include <array>
#include <cmath>
#include <map>
#include <string>
#include <string_view>
#include <tuple>

#include "Sounds.h"
#include "Synthesiser.h"

namespace art {

namespace {

/** Five notes to the octave, in half tones above the lowest. */
using Scale = std::array<int, 5>;
constexpr Scale open{0, 2, 5, 7, 9}, sunny{0, 2, 4, 7, 9}, earnest{0, 3, 5, 7, 10}, dreamy{0, 2, 3, 7, 8},
	solemn{0, 1, 5, 7, 8}, island{0, 4, 5, 7, 11};

constexpr int steps = 16; // in a phrase

/**
 * A letter is a note: a to e the low octave, f to j the middle one, k to o the high one. A dash lets the last
 * note sound on, a point is silence. Drums: D deep, t light.
 */
struct Theme {
	int file;
	Scale scale;
	double lowest; // pitch of the letter a
	int tempo;     // pairs of steps a minute
	std::array<std::string_view, 4> melody;
	std::array<std::string_view, 2> strings; // for every other phrase
	std::string_view drums;
};

constexpr Theme themes[] = {
	{0,
	 open,
	 146.8,
	 76, // the title: a wide country at dawn
	 {"i--jk-j-i--fg---", "i--jk-l-k--ji---", "m-l-k-j-l-k-i---", "i-j-g-f-e--f----"},
	 {"a.d.f.d.a.d.g.d.", "c.e.h.e.b.d.g.d."},
	 "D.......D...t..."},
	{2,
	 sunny,
	 130.8,
	 84, // by the river
	 {"h-i-j-i-h-g-h---", "h-i-k-j-i-h-g---", "k-j-i-h-j-i-g---", "h-g-f-g-h-g-f---"},
	 {"a.d.f.d.a.d.f.d.", "b.d.g.d.c.e.h.e."},
	 "....t.......t..."},
	{3,
	 dreamy,
	 146.8,
	 66, // mist over the fords
	 {"k---j-i-h---i---", "j---i-h-g---f---", "h-i-k---l-k-j---", "i-h-g-h-f-------"},
	 {"a...d...f...d...", "e...d...b...d..."},
	 "D..............."},
	{4,
	 earnest,
	 146.8,
	 104, // market day
	 {"f-fgh-i-k-j-i-h-", "i-ijk-j-i-h-g---", "k-l-k-j-i-k-j-h-", "i-h-g-h-f-f-f---"},
	 {"a.d.a.d.c.e.c.e.", "b.d.b.d.a.d.f.d."},
	 "D.t.D.ttD.t.D.t."},
	{5,
	 island,
	 130.8,
	 96, // boats and sun
	 {"h-i-k---i-h-i---", "h-i-j-k-i---h---", "k-m-l-k-i-k-h---", "i-h-g-h-f-------"},
	 {"a.d.h.d.a.d.h.d.", "c.e.h.e.a.d.f.d."},
	 "D..tD...D..tD.t."},
	{6,
	 solemn,
	 130.8,
	 60, // the temple in the evening
	 {"k-------j-i-----", "i---j---i-h-----", "f---h-i-k---j---", "i---h---g-f-----"},
	 {"a...d...a...e...", "a...d...b...d..."},
	 "D.......t......."},
	{7,
	 dreamy,
	 164.8,
	 72, // first snow
	 {"f-h-i---h-i-j---", "k-j-i---h-g-f---", "k---l-m-l-k-j-i-", "j-i-h---g---f---"},
	 {"a.d.f.h.f.d.a.d.", "b.d.g.d.e.g.d.b."},
	 "............t..."},
	{8,
	 earnest,
	 110.0,
	 112, // the drill ground
	 {"k-k-j-i-k-k-m---", "k-k-j-i-h-i-f---", "m-m-l-k-m-l-k-j-", "i-j-k-i-h-g-f---"},
	 {"a.a.d.a.a.a.d.a.", "c.c.e.c.b.b.d.b."},
	 "D.DtD.t.D.DtDttt"},
	{9,
	 open,
	 164.8,
	 90, // springs below the mountain
	 {"i-k-l-k-i-j-i---", "g-i-j-i-g-h-g---", "l-m-n-m-l-k-l---", "k-i-j-g-h-g-f---"},
	 {"a.d.g.i.g.d.b.d.", "b.e.g.e.a.d.f.d."},
	 "t.......t...t..."},
	{
		10,
		solemn,
		146.8,
		70, // falling blossom
		{"i-i-j---i-i-j---", "i-j-k-j-i-ji-h--", "f-h-i-h-f-hf-e--", "i-j-i-h-f-------"},
		{"a...f...a...f...", "d...h...b...d..."},
		"D...............",
	},
	{11,
	 earnest,
	 123.5,
	 120, // a gale from the sea
	 {"f-i-k-l-m-l-k-i-", "j-k-j-h-i-------", "m-l-k-l-m-n-m-k-", "l-k-i-h-f-------"},
	 {"a.dad.a.c.ece.c.", "b.dbd.b.a.dfd.a."},
	 "D..tD..tD..tDt.t"},
};

double pitchOf(const Theme& theme, char letter)
{
	const int note = letter - 'a';
	return theme.lowest * std::pow(2, note / 5 + theme.scale[note % 5] / 12.0);
}

bool isNote(char letter) { return letter >= 'a' && letter <= 'o'; }

/** Calls `play(letter, step, length in steps)` for each note of a phrase. */
template <class Play>
void eachNote(std::string_view phrase, Play&& play)
{
	for (std::size_t step = 0; step < phrase.size(); step++)
		if (isNote(phrase[step])) {
			const auto next = phrase.find_first_not_of('-', step + 1);
			play(phrase[step], static_cast<int>(step),
				 static_cast<int>(std::min(next, phrase.size()) - step));
		}
}

enum Voice { strings = 1, flutes = 2, everybody = strings | flutes };

/** The melody once through, by whom, how many octaves higher, and on what ground. */
struct Verse {
	Voice melody;
	int octave;
	bool hasChords, hasDrums;
	std::array<int, 4> phrases{0, 1, 2, 3};
};

/** A tune comes, is answered, rests, and comes home. */
constexpr Verse form[] = {
	{strings, 0, true, false},  {strings, 0, true, true},
	{flutes, 0, true, true},    {strings, -1, true, false, {2, 1, 2, 3}},
	{everybody, 0, true, true}, {flutes, 0, true, false, {0, 3, 0, 3}},
};

/** Notes that are plucked or blown often are made once. */
class Notes {
public:
	const Wave& operator()(Wave (*make)(double pitch, int kind), double pitch, int kind)
	{
		auto& wave = made_[{make, pitch, kind}];
		if (wave.empty())
			wave = make(pitch, kind);
		return wave;
	}

private:
	std::map<std::tuple<Wave (*)(double, int), double, int>, Wave> made_;
};

Wave melodyString(double pitch, int) { return pluck(pitch, 3, 0.6); }
Wave chordString(double pitch, int) { return pluck(pitch, 3.4, 0.3); }
Wave breath(double pitch, int milliseconds) { return flute(pitch, milliseconds / 1000.0); }
Wave beat(double pitch, int milliseconds) { return drum(pitch, milliseconds / 1000.0); }

void compose(const Theme& theme, const std::filesystem::path& folder)
{
	const double step = 30.0 / theme.tempo, phraseLength = steps * step;
	Clip clip(std::size(form) * 4 * phraseLength, Clip::End::loops);
	Notes notes;
	double start = 0;
	for (const Verse& verse : form)
		for (int i = 0; i < 4; i++, start += phraseLength) {
			eachNote(theme.melody[verse.phrases[i]], [&](char letter, int at, int length) {
				const double pitch = pitchOf(theme, letter) * std::pow(2, 1 + verse.octave);
				const double accent = at % 8 == 0 ? 1 : 0.8;
				if (verse.melody & strings)
					clip.add(start + at * step, notes(melodyString, pitch, 0), 0.5 * accent);
				if (verse.melody & flutes)
					clip.add(start + at * step, notes(breath, pitch, static_cast<int>(length * step * 950)),
							 0.2 * accent);
			});
			if (verse.hasChords)
				eachNote(theme.strings[i % 2], [&](char letter, int at, int) {
					clip.add(start + at * step, notes(chordString, pitchOf(theme, letter), 0),
							 at % 8 == 0 ? 0.5 : 0.32);
				});
			for (int at = 0; at < steps && verse.hasDrums; at++) {
				if (theme.drums[at] == 'D')
					clip.add(start + at * step, notes(beat, 78, 500), 0.45);
				if (theme.drums[at] == 't')
					clip.add(start + at * step, notes(beat, 310, 120), 0.13);
			}
		}
	clip.echo(0.28);
	clip.save(folder / (std::to_string(theme.file) + ".wav"), 0.55);
}

} // namespace

void composeThemes(const std::filesystem::path& folder)
{
	for (const Theme& theme : themes)
		compose(theme, folder);
}

} // namespace art
