/*
 * Builds each sound effect as a list of short synthesised waves, every one with a start and a
 * volume, and writes it to a numbered WAV file. Small functions make the parts, some by formula so
 * that a few numbers give many drops, chirps or bubbles. The parts are mixed by addition, so their
 * order does not matter, and saving scales the mix to the effect's peak, so volumes only weigh the
 * parts of one effect against each other.
 */
#include <string>

#include "Drawings.h"
#include "Sounds.h"
#include "Synthesiser.h"

namespace art {

namespace {

/** A sound within an effect. */
struct Part {
	double at;
	double volume;
	Wave wave;
};

struct Effect {
	// Becomes the file name, 19 giving 19.wav. The themes write 0 and 2 to 11 into the same
	// folder, so a number used twice would overwrite a sound.
	int file;
	// Should cover the end of the last part, or its tail is cut: number 29 needs 0.13 + 0.45 =
	// 0.58 of its 0.6 seconds.
	double seconds;
	std::vector<Part> parts;
	double peak = 0.6;
};

std::vector<Effect> weapons()
{
	return {
		{19, 0.4, {{0, 1, swish(0.2, 500, 1100)}, {0.12, 0.8, drum(420, 0.12)}}},    // wooden sword
		{29, 0.6, {{0, 1, swish(0.22, 900, 3000)}, {0.13, 0.22, bell(1900, 0.45)}}}, // steel sword
		{30, 0.7, {{0, 1, swish(0.3, 700, 3400)}, {0.18, 0.25, bell(1650, 0.5)}}},
		{24,
		 0.7,
		 {{0, 1, swish(0.32, 300, 1200)}, {0.2, 0.3, bell(760, 0.45)}, {0.2, 0.6, drum(90, 0.25)}}}, // heavy
		{31, 0.7, {{0, 1, swish(0.36, 260, 1000)}, {0.22, 0.3, bell(690, 0.45)}, {0.22, 0.7, drum(80, 0.3)}}},
		{32, 0.8, {{0, 1, swish(0.4, 240, 1500)}, {0.25, 0.3, bell(620, 0.5)}, {0.25, 0.8, drum(70, 0.35)}}},
		{25, 0.5, {{0, 1, swish(0.16, 700, 400)}, {0.13, 0.9, swish(0.3, 500, 1500)}}}, // fan
		{21, 0.4, {{0, 1, swish(0.18, 1800, 3800)}, {0.12, 0.12, bell(3100, 0.25)}}},   // throwing star
		{27, 0.4, {{0, 1, swish(0.2, 1600, 4200)}, {0.14, 0.12, bell(2800, 0.25)}}},
		{28,
		 0.5,
		 {{0, 1, swish(0.16, 1800, 3800)},
		  {0.12, 1, swish(0.2, 1500, 4000)},
		  {0.24, 0.12, bell(3300, 0.25)}}},
		{22, 0.5, {{0, 1, swish(0.15, 1200, 3000)}, {0.1, 0.25, bell(2300, 0.35)}}},      // throwing knife
		{23, 0.6, {{0, 0.7, pluck(196, 0.4, 0.5)}, {0.03, 0.8, swish(0.25, 2600, 900)}}}, // bow
		{26, 0.6, {{0, 0.7, pluck(174, 0.4, 0.5)}, {0.03, 0.8, swish(0.28, 3000, 800)}}},
		{33, 0.7, {{0, 0.7, pluck(147, 0.5, 0.6)}, {0.03, 0.9, swish(0.35, 3400, 700)}}},
	};
}

/** Water drops in a cave, each with its echo. */
std::vector<Part> drops()
{
	std::vector<Part> parts{{0, 0.5, wind(7, 130, 0.3)}};
	const double times[] = {0.8, 1.9, 2.3, 3.9, 5.0, 5.7};
	// The echoes fall from 0.25 to 0.1, 0.0625 and about 0.045. Pitch follows the time of the
	// drop, not of the echo, so a drop and its echoes sound alike.
	for (const double at : times)
		for (int echo = 0; echo < 4; echo++)
			parts.push_back(
				{at + echo * 0.21, 0.25 / (1 + 1.5 * echo), chirp(0.06, 900 + 160 * at, 1500 + 160 * at)});
	return parts;
}

std::vector<Part> crickets()
{
	std::vector<Part> parts;
	// Pulses of 0.032 seconds every 0.045 leave the gaps that make a trill. The last quiet pulse
	// ends near 6.66 seconds, within the 7 of the clip.
	for (int call = 0; call < 11; call++)
		for (int pulse = 0; pulse < 4; pulse++) {
			parts.push_back({call * 0.62 + pulse * 0.045, 1, chirp(0.032, 4300, 4250)});
			parts.push_back({0.27 + call * 0.62 + pulse * 0.05, 0.35, chirp(0.035, 3750, 3700)});
		}
	return parts;
}

std::vector<Part> birds()
{
	std::vector<Part> parts;
	for (const double song : {0.2, 1.9, 3.4, 4.9}) {
		// The glides narrow from note to note: 2500 to 3500, 2750 to 3300, 3000 to 3100.
		for (int i = 0; i < 3; i++)
			parts.push_back({song + i * 0.16, 1, chirp(0.11, 2500 + 250 * i, 3500 - 200 * i)});
		parts.push_back({song + 0.55, 0.8, chirp(0.3, 3300, 2300)});
	}
	for (const double answer : {1.2, 3.0, 4.4, 5.7})
		for (int i = 0; i < 5; i++)
			parts.push_back({answer + i * 0.07, 0.3, chirp(0.05, 4300, 3600)});
	return parts;
}

/** Runs on without a seam: many small bubbles over a soft rush. */
std::vector<Part> stream()
{
	// Each wind lasts as long as the 6 second loop, and its partner starts 3 seconds later, so one
	// is loudest where the other is silent. What runs past the end wraps to the start.
	std::vector<Part> parts{{0, 0.5, wind(6, 700, 0.2)},
							{3, 0.5, wind(6, 740, 0.2)},
							{1.5, 0.4, wind(6, 1500, 0.2)},
							{4.5, 0.4, wind(6, 1450, 0.2)}};
	// Starts lie about 1.13 seconds apart and reach past 100, so they rely on the looping clip to
	// wrap them into its 6 seconds.
	for (int i = 0; i < 90; i++) {
		// 197 and 700 share no factor, so the 90 pitches all differ, within 350 to 1049.
		const double pitch = 350 + (i * 197) % 700;
		parts.push_back({(i * 1.618 * 0.7), 0.12, chirp(0.05 + 0.0004 * (i * 31 % 100), pitch, pitch * 1.6)});
	}
	return parts;
}

std::vector<Effect> surroundings()
{
	return {
		{1, 0.12, {{0, 1, drum(620, 0.1)}, {0, 0.4, drum(930, 0.05)}}, 0.45},   // click
		{12, 8, {{0, 1, wind(8, 420, 0.5)}, {0, 0.5, wind(8, 900, 0.4)}}, 0.4}, // snow wind
		{13, 7, drops(), 0.45},                                                 // cave
		{14, 7, crickets(), 0.3},                                               // night
		{15, 7, birds(), 0.4},                                                  // leaves
		{16,
		 0.62,
		 {{0, 1, drum(95, 0.12)},
		  {0, 0.3, swish(0.1, 900, 500)},
		  {0.31, 0.9, drum(85, 0.12)},
		  {0.31, 0.3, swish(0.1, 800, 450)}},
		 0.5}, // steps
		{18,
		 0.6,
		 {{0, 1, chirp(0.12, 300, 620)}, {0.15, 1, chirp(0.12, 340, 700)}, {0.3, 1, chirp(0.16, 380, 860)}},
		 0.5}, // a potion
	};
}

} // namespace

void composeEffects(const std::filesystem::path& folder)
{
	const auto save = [&](const Effect& effect, Clip::End end) {
		Clip clip(effect.seconds, end);
		for (const Part& part : effect.parts)
			clip.add(part.at, part.wave, part.volume);
		clip.save(folder / (std::to_string(effect.file) + ".wav"), effect.peak);
	};
	for (const auto& effects : {weapons(), surroundings()})
		for (const Effect& effect : effects)
			save(effect, Clip::End::silent);
	// Saved apart from the tables because it needs the looping end; a silent one would drop the
	// late bubbles.
	save({17, 6, stream(), 0.4}, Clip::End::loops);
}

void composeSounds(const Output& output)
{
	const std::filesystem::path folder = output.resourceFolder / "music";
	// Saving opens files but makes no folders, so this has to come first.
	std::filesystem::create_directories(folder);
	composeThemes(folder);
	composeEffects(folder);
}

} // namespace art
