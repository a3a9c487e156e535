// Plays the sample game: a new hero gets ready, fights through the wolf meadow and the goblin camp, and meets
// the ogre in its den.

#include <algorithm>
#include <iostream>

#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "core/text/NumberText.h"
#include "data/characters/ChrTable.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "tests/support/SampleData.h"
#include "tools/Battle/Adventure.h"

namespace game {
namespace {

constexpr auto usage = R"(Battle [SEED] [RACE] [FIELD...]
    Prints each event of the story. The same seed, a whole number, gives the same story. Races: ShadowArrow
    (unless given), DarkWizard, Crusader. Fields: WolfMeadow GoblinCamp OgreDen, unless others are given.
)";

void play(int32_t seed, const std::string& race, std::vector<std::string> fields) {
    // Keeps the log out of the story, which goes to standard output.
    EngineConsoleOutput::showLog = false;
    // Stands before the first lookup in the tables and lives until the story ends.
    const SampleData data;
    if (!std::ranges::count(Data::ChrTable()->heroDatas, RaceType(race)))
        throw Exception("There is no class " + race);
    if (fields.empty()) fields = {"WolfMeadow", "GoblinCamp", "OgreDen"};
    // All fields are checked before the story begins, since Adventure uses what the table returns
    // without a test for null.
    for (const std::string& field : fields) {
        if (!Data::FieldTable()->Get(field)) throw Exception("There is no field " + field);
    }
    Adventure adventure(RaceType(race), seed, [](const std::string& line) { std::cout << line << '\n'; });
    std::cout << (adventure.play(fields) ? "The hero has won.\n" : "The hero has lost.\n");
}

} // namespace
} // namespace game

int main(int argc, char** argv) {
    using namespace game;
    int32_t seed = 1;
    if (argc > 1 && !tryParse(argv[1], seed)) {
        std::cerr << usage;
        return 2;
    }
    try {
        // The fields begin at the fourth element: "Battle 7 Crusader OgreDen" has four, so the
        // list is OgreDen alone. With fewer than three, std::min makes both ends equal and the
        // list empty, which play fills with its own choice.
        play(seed, argc > 2 ? argv[2] : "ShadowArrow", {argv + std::min(argc, 3), argv + argc});
        // A lost battle also ends with 0; 1 is for exceptions and 2 for a seed that is not a
        // number.
        return 0;
    } catch (const std::exception& e) {
        std::cerr << e.what() << '\n';
        return 1;
    }
}
