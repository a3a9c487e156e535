// Makes what clients download, from folders of assets and data.

#include <filesystem>
#include <iostream>

#include "core/text/NumberText.h"
#include "tools/AssetBundles/ContentMaker.h"

namespace game {
namespace {

constexpr auto usage = R"(AssetBundles TARGET ADDRESS VERSION FOLDER...
    Makes bundles, packs of groups and the data status from the folders, and writes them into TARGET. A web
    server offers that under ADDRESS. A FOLDER whose name begins with "cab_" holds data files, any other one
    assets: their paths in it are those that the game asks for.

    For the sample game: AssetBundles /srv/game https://example.org/game 1 assets sampledata/cab_*
)";

int run(const std::vector<std::string>& args) {
    int32_t version = 0;
    if (args.size() < 4 || !tryParse(args[2], version)) {
        std::cerr << usage;
        return 2;
    }
    ContentMaker maker(args[0], args[1]);
    for (std::size_t i = 3; i < args.size(); ++i) {
        const std::filesystem::path folder = std::filesystem::path(args[i] + "/").parent_path();
        const std::string name = folder.filename();
        name.starts_with("cab_") ? maker.addData(name, folder) : maker.addAssets(folder);
    }
    const DataStatus status = maker.make(version);
    std::cout << status.assets.size() << " bundles in " << status.groups.size() << " groups\n";
    return 0;
}

} // namespace
} // namespace game

int main(int count, char** arguments) {
    try {
        return game::run({arguments + 1, arguments + count});
    } catch (const std::exception& e) {
        std::cerr << e.what() << '\n';
        return 1;
    }
}
