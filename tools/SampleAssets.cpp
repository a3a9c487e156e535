// Makes the models, sounds and digits of the sample game.

#include <filesystem>
#include <iostream>

#include "core/tools/FileUtil.h"
#include "tools/RunTool.h"
#include "tools/SampleAssets/Digits.h"
#include "tools/SampleAssets/GuildMarks.h"
#include "tools/SampleAssets/ModelWriter.h"
#include "tools/SampleAssets/SampleModel.h"
#include "tools/SampleAssets/TutorialPictures.h"
#include "tools/SampleAssets/sounds/SampleSound.h"
#include "tools/SampleAssets/sounds/SoundFiles.h"

namespace game {
namespace {

constexpr auto usage = R"(SampleAssets FOLDER
    Writes the files into FOLDER, which is the program's "assets".
)";

// Makes the folders above the file first, so that a run into an empty place works. The bytes are
// handed on with their count, so a zero among them does not end the file early.
void write(const std::filesystem::path& file, const std::vector<uint8_t>& bytes) {
    std::filesystem::create_directories(file.parent_path());
    FileUtil::writeText(file, {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
    std::cout << file.string() << '\n';
}

int run(const std::vector<std::string>& arguments) {
    // Takes exactly one argument that does not begin with a dash: "--help" prints the usage and
    // gives 2, while an exception in the work below gives 1 through runTool.
    if (arguments.size() != 1 || arguments[0].starts_with("-")) {
        std::cerr << usage;
        return 2;
    }
    const std::filesystem::path folder = arguments[0];
    for (const SampleModel& each : SampleModel::all()) {
        write(folder / (each.path + ".glb"), writeModel(each.make()));
    }
    // Both sets use the same names, 0.png to 9.png, and differ by folder.
    for (int digit = 0; digit < 10; ++digit) {
        const std::string name = std::to_string(digit) + ".png";
        write(folder / "ui/digits" / name, makeDigit(digit, false).toPng());
        write(folder / "ui/digits/critical" / name, makeDigit(digit, true).toPng());
    }
    // The file's number is the tier plus 2: tier 1 goes to 3.png and tier 10 to 12.png.
    for (int tier = 1; tier <= 10; ++tier) { // texts name them so: GUIHelper::getTierString
        write(folder / "sprites" / (std::to_string(tier + 2) + ".png"), makeTierMark(tier).toPng());
    }
    for (int mark = 1; mark <= guildMarkCount; ++mark) { // as GuildMarkWidget names them
        // Two places for the number: mark 7 gives icon_guild_07.png and mark 36 gives
        // icon_guild_36.png.
        const std::string number = (mark < 10 ? "0" : "") + std::to_string(mark);
        write(folder / "icon/guild_sprite" / ("icon_guild_" + number + ".png"), makeGuildMark(mark).toPng());
    }
    write(folder / "ui/tutorials/Point.png", makeTutorialFrame().toPng());
    write(folder / "ui/tutorials/Arrow.png", makeTutorialArrow().toPng());
    write(folder / "ui/tutorials/TextBox.png", makeTutorialSheen().toPng());
    for (const SampleSound& each : SampleSound::all()) {
        const Recording recording = Recording::play(each.notes, each.loopLength);
        // A loop length above 0 marks a sound as music. It chooses both the ending of the name and
        // the encoder, so the two conditions must stay the same.
        const bool isMusic = each.loopLength > 0;
        write(folder / "sounds" / (each.name + (isMusic ? ".ogg" : ".wav")),
              isMusic ? toVorbis(recording) : toWave(recording));
    }
    return 0;
}

} // namespace
} // namespace game

int main(int count, char** arguments) {
    return game::runTool(count, arguments, game::run);
}
