// Plays the sample game: a new hero gets ready, fights through the wolf meadow and the goblin camp, and meets
// the ogre in its den.

#include <iostream>

#include "core/log/Logger.h"
#include "core/text/NumberText.h"
#include "tests/support/SampleData.h"
#include "tools/Battle/Adventure.h"

namespace game {
namespace {

constexpr auto usage = R"(Battle [SEED] [RACE]
    Prints each event of the story. The same seed, a whole number, gives the same story. Races: ShadowArrow
    (unless given), DarkWizard, Crusader.
)";

void play(int32_t seed, const std::string& race) {
    EngineConsoleOutput::showLog = false;
    const SampleData data;
    Adventure adventure(RaceType(race), seed, [](const std::string& line) { std::cout << line << '\n'; });
    std::cout << (adventure.play() ? "The hero has won.\n" : "The hero has lost.\n");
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
    play(seed, argc > 2 ? argv[2] : "ShadowArrow");
    return 0;
}
