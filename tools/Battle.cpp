// Plays the sample game: a new hero fights through the wolf meadow, the goblin camp and the ogre's den.

#include <iostream>

#include "core/log/Logger.h"
#include "core/text/NumberText.h"
#include "data/field/FieldData.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "records/team/TeamGenerator.h"
#include "records/team/items/ItemSchema.h"
#include "state/TeamInfo.h"
#include "state/TeamRows.h"
#include "tests/support/SampleData.h"
#include "tools/Battle/Fight.h"

namespace game {
namespace {

constexpr auto usage = R"(Battle [SEED] [RACE]
    Prints each event of the battles. The same seed, a whole number, gives the same battles. Races: ShadowArrow
    (unless given), DarkWizard, Crusader.
)";

int play(int32_t seed, const std::string& race) {
    EngineConsoleOutput::showLog = false;
    const SampleData data;
    auto initial = TeamGenerator::generateInitialTeam(1, "Hero", RaceType(race), 5);
    TeamRows rows;
    rows.team = initial.team;
    rows.items = initial.items;
    for (const auto& item : rows.items) item->strengthen = 12; // a beginner with good gear
    rows.materials = initial.materials;
    rows.shortcuts = initial.shortcuts;
    TeamInfo team(std::move(rows));
    team.skillInfo = initial.skillInfo;

    const auto print = [](const std::string& line) { std::cout << line << '\n'; };
    for (const char* const id : {"WolfMeadow", "GoblinCamp", "OgreDen"}) {
        const FieldData* const field = Data::FieldTable()->Get(id);
        QuestLog(team, print).visited("Blacksmith"); // on the way
        Fight fight(*field, team, seed, print);
        if (!fight.run(600)) {
            std::cout << "The hero has lost.\n";
            return 0;
        }
    }
    std::cout << "The hero has won.\n";
    return 0;
}

} // namespace
} // namespace game

int main(int argc, char** argv) {
    using namespace game;
    int32_t seed = 1;
    if (argc > 3 || (argc > 1 && !tryParse(argv[1], seed))) {
        std::cerr << usage;
        return 2;
    }
    return play(seed, argc > 2 ? argv[2] : "ShadowArrow");
}
