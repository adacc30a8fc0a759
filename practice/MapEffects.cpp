#include "practice/Play.h"

/** Moving pictures that the world places on a map. Clients ask for their frames and their sheet. */
namespace practice {

namespace {

/** Frames side by side in one picture, played once in turn; the lower middle lies where the effect is. */
struct SheetRow {
	int id, picture, frames, width, height, hold;
};
constexpr SheetRow sheets[] = {
	{spikes, 6990, 5, 40, 48, 2},
};

Bytes framesOf(const SheetRow& sheet)
{
	Out out(code::SERVER_ADD_MOB);
	out.b(sheet.frames);
	for (int frame = 0; frame < sheet.frames; ++frame)
		out.b(frame).b(frame * sheet.width).b(0).b(sheet.width).b(sheet.height);
	out.s(sheet.frames);
	for (int frame = 0; frame < sheet.frames; ++frame)
		out.b(1).s(-sheet.width / 2).s(1 - sheet.height).b(frame);
	out.s(sheet.frames * sheet.hold);
	for (int step = 0; step < sheet.frames * sheet.hold; ++step)
		out.s(step / sheet.hold);
	return out.payload();
}

} // namespace

void sendMapEffect(Realm& realm, Figure& figure, In& in)
{
	enum { Picture, Frames };
	constexpr int picture = 2, description = 3; // kinds of the answer
	const int wanted = in.b();
	const SheetRow* sheet = rowOf(std::span<const SheetRow>(sheets), in.ub());
	if (!sheet || !figure.session)
		return;
	if (wanted == Picture)
		realm.tell(figure, Out(code::SERVER_ADD_MOB)
							   .b(picture)
							   .b(sheet->id)
							   .block(realm.pictures.icon(sheet->picture, figure.session->zoom)));
	if (wanted != Frames)
		return;
	const Bytes frames = framesOf(*sheet);
	realm.tell(
		figure,
		Out(code::SERVER_ADD_MOB).b(description).b(sheet->id).s(static_cast<int>(frames.size())).raw(frames));
}

} // namespace practice
