// Makes the models, sounds and digits of the sample game.

#include <filesystem>
#include <iostream>

#include "core/tools/FileUtil.h"
#include "tools/SampleAssets/Digits.h"
#include "tools/SampleAssets/ModelWriter.h"
#include "tools/SampleAssets/SampleModel.h"
#include "tools/SampleAssets/Sounds.h"

namespace game {
namespace {

constexpr auto usage = R"(SampleAssets FOLDER
    Writes the files into FOLDER, which is the program's "assets".
)";

void write(const std::filesystem::path& file, const std::vector<uint8_t>& bytes) {
    std::filesystem::create_directories(file.parent_path());
    FileUtil::writeText(file, {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
    std::cout << file.string() << '\n';
}

int run(const std::filesystem::path& folder) {
    for (const SampleModel& each : SampleModel::all()) {
        write(folder / (each.path + ".glb"), writeModel(each.make()));
    }
    for (int digit = 0; digit < 10; ++digit) {
        const std::string name = std::to_string(digit) + ".png";
        write(folder / "ui/digits" / name, makeDigit(digit, false).toPng());
        write(folder / "ui/digits/critical" / name, makeDigit(digit, true).toPng());
    }

    write(folder / "sounds/btn.wav", makeSound({{0, 0.05f, 1400, 0.4f}, {0.015f, 0.06f, 2100, 0.25f}}));
    write(folder / "sounds/steps/Plate.wav", makeSound({{0, 0.08f, 0, 0.3f}, {0, 0.06f, 300, 0.3f}}));
    write(folder / "sounds/Coins.wav", makeSound({{0, 0.2f, 3100, 0.3f}, {0.07f, 0.25f, 3700, 0.3f}}));
    write(folder / "sounds/LevelUp.wav",
          makeSound({{0, 0.3f, 523, 0.3f}, {0.12f, 0.3f, 659, 0.3f}, {0.24f, 0.6f, 784, 0.35f}}));
    return 0;
}

} // namespace
} // namespace game

int main(int count, char** arguments) {
    if (count != 2) {
        std::cerr << game::usage;
        return 2;
    }
    return game::run(arguments[1]);
}
