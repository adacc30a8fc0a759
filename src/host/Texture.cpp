/*
 * Puts off the destruction of textures: the destructor only lists the handle with its age under a
 * lock, and `freeDropped` later destroys those of the current age, while `forgetAll` starts a new
 * age that disowns all earlier handles.
 */
#include <mutex>
#include <vector>

#include "host/DrawingWork.h"
#include "host/Sdl.h"

namespace vestarn::host {

namespace {

struct Dropped {
	std::mutex lock;
	std::vector<std::pair<SDL_Texture*, int>> textures; // each with its age
};

/** Never destroyed: static pictures may drop theirs after everything else has ended. */
Dropped& dropped()
{
	static auto* const all = new Dropped;
	return *all;
}

} // namespace

Texture::Texture(SDL_Texture* texture) : texture_(texture), age_(currentAge)
{
	drawingWork.textures += texture != nullptr;
}

Texture::~Texture()
{
	if (!get())
		return;
	const std::scoped_lock hold(dropped().lock);
	dropped().textures.emplace_back(texture_, age_);
}

void Texture::freeDropped()
{
	std::vector<std::pair<SDL_Texture*, int>> textures;
	{
		// Held for the swap only, so that no destructor waits while SDL destroys textures.
		const std::scoped_lock hold(dropped().lock);
		textures.swap(dropped().textures);
	}
	// A handle dropped at age 3 is passed over once the age is 4: `forgetAll` has already set the
	// count to 0, and subtracting it again would make the count wrong.
	for (const auto& [texture, age] : textures)
		if (age == currentAge) {
			SDL_DestroyTexture(texture);
			drawingWork.textures--;
		}
}

void Texture::forgetAll()
{
	currentAge++;
	drawingWork.textures = 0;
}

} // namespace vestarn::host
