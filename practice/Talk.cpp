/*
 * Passes on what players say and keeps small records for their clients. A chat handler reads the
 * message, cuts its text with textIn and sends it through the realm to a place, one figure, a
 * party, a clan or everybody. The two record handlers work on the hero instead, storing a block
 * under a key and sending it back. The table at the end ties message codes to handlers, and
 * talkRows hands it out.
 */
#include "practice/Play.h"

namespace practice {

namespace {

constexpr std::size_t longestText = 400;

/** Nobody shouts a book. */
std::string textIn(In& in) { return in.U().substr(0, longestText); }

void toMap(Realm& realm, Figure& figure, In& in)
{
	realm.tellAll(*figure.place, Out(code::CHAT_MAP).i(figure.id).U(textIn(in)));
}

/** Those whom the world moves have something to say, too. */
void answerSoon(Realm& realm, int asker, const std::string& name, std::size_t mood)
{
	constexpr Ms thinks = 1500;
	// Keeps the asker's id and looks the figure up again when the time comes, since it may be gone
	// by then; in that case nothing is said. A mood of 7 with 3 sayings picks 7 % 3 = 1, the
	// second one.
	realm.schedule.in(thinks, [&realm, asker, name, mood] {
		const auto texts = sayings();
		if (const Figure* figure = realm.figure(asker))
			realm.tell(*figure, Out(code::CHAT_PRIVATE).U(name).U(texts[mood % texts.size()]));
	});
}

void toOne(Realm& realm, Figure& figure, In& in)
{
	const std::string name = in.U(), text = textIn(in);
	const Figure* other = realm.figureNamed(name);
	if (other && !other->session)
		answerSoon(realm, figure.id, name, text.size());
	else if (other)
		realm.tell(*other, Out(code::CHAT_PRIVATE).U(figure.hero->name).U(text));
	else
		notice(realm, figure, name + " không có mặt.");
}

void toWorld(Realm& realm, Figure& figure, In& in)
{
	const Out out = Out(code::CHAT_SERVER).U(figure.hero->name).U(textIn(in));
	for (const auto& [_, other] : realm.allFigures())
		realm.tell(*other, out);
}

void toParty(Realm& realm, Figure& figure, In& in)
{
	const auto party = realm.parties.find(figure.party);
	if (party == realm.parties.end())
		return;
	const Out out = Out(code::CHAT_PARTY).U(figure.hero->name).U(textIn(in));
	for (const int id : party->second.members)
		realm.tell(*realm.figure(id), out);
}

void toClan(Realm& realm, Figure& figure, In& in)
{
	const Out out = Out(code::CHAT_CLAN).U(figure.hero->name).U(textIn(in));
	// Figures without a clan have the same empty name, so without the first test they would hear
	// one another as if they were one clan.
	for (const auto& [_, other] : realm.allFigures())
		if (!figure.hero->clan.empty() && other->hero->clan == figure.hero->clan)
			realm.tell(*other, out);
}

void saveRecord(Realm&, Figure& figure, In& in)
{
	constexpr std::size_t mostRecords = 12, longestKey = 20, longestRecord = 1024;
	const std::string key = in.U();
	const Bytes data = in.block();
	auto& records = figure.hero->records;
	// With 12 records a new key is refused, but a known one can still be overwritten. A refusal is
	// silent.
	const bool room = records.contains(key) || records.size() < mostRecords;
	if (room && isSuitableName(key) && key.size() <= longestKey && data.size() <= longestRecord)
		records[key] = data;
}

void loadRecord(Realm& realm, Figure& figure, In& in)
{
	const std::string key = in.U();
	const auto record = figure.hero->records.find(key);
	// A key that was never saved is answered too, with an empty block.
	realm.tell(figure, Out(code::LOAD_RMS)
						   .U(key)
						   .block(record == figure.hero->records.end() ? Bytes() : record->second)
						   .b(0));
}

constexpr PlayRow rows[] = {
	{code::CHAT_MAP, toMap},      {code::CHAT_PRIVATE, toOne}, {code::CHAT_SERVER, toWorld},
	{code::CHAT_PARTY, toParty},  {code::CHAT_CLAN, toClan},   {code::SAVE_RMS, saveRecord},
	{code::LOAD_RMS, loadRecord},
};

} // namespace

std::span<const PlayRow> talkRows() { return rows; }

} // namespace practice
