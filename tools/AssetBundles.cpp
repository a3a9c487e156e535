// Makes what clients download, from folders of assets and data.

#include <stdlib.h>

#include <filesystem>
#include <iostream>
#include <memory>

#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "core/text/NumberText.h"
#include "engine/device/Folders.h"
#include "tools/AssetBundles/ContentMaker.h"
#include "tools/AssetBundles/SampleGame.h"
#include "tools/RunTool.h"

namespace game {
namespace {

constexpr auto usage = R"(AssetBundles TARGET ADDRESS VERSION FOLDER...
    Makes bundles, packs of groups and the data status from the folders, and writes them into TARGET. A web
    server offers that under ADDRESS. A FOLDER whose name begins with "cab_" holds data files, any other one
    assets: their paths in it are those that the game asks for.

    Clients come by https://, with a certificate that they trust, or read a folder, file://.

AssetBundles --sample-game TARGET [ADDRESS]
    Makes all of the sample game, and what its clients ask first. Without an ADDRESS they read it on this
    machine: client --content file://TARGET
)";

// A folder for the tables on their way into bundles.
struct WorkFolder {
    // mkdtemp wants a name that ends in six X and overwrites them in place, so the constructor
    // hands it a copy and then keeps the changed name.
    std::filesystem::path path = std::filesystem::temp_directory_path() / "game-content-XXXXXX";
    WorkFolder() {
        std::string name = path;
        if (!mkdtemp(name.data())) throw Exception("Cannot make the folder " + name);
        path = name;
    }
    ~WorkFolder() {
        // With an error code, remove_all does not throw when a file cannot be deleted. An
        // exception that left this destructor would end the program.
        std::error_code ignored;
        remove_all(path, ignored);
    }
};

// Errors are the reason why nothing is made, and told with it, once and without those that only follow.
struct Warnings : EngineConsoleOutput {
    void printLine(std::string_view prefix, std::string_view line, int32_t level, uint32_t session) override {
        if (level == Logger::levelWarning) EngineConsoleOutput::printLine(prefix, line, level, session);
    }
};

bool isPlain(const std::string& address) {
    return address.starts_with("http://");
}

int explain() {
    std::cerr << usage;
    return 2;
}

int report(const DataStatus& status) {
    std::cout << status.assets.size() << " bundles in " << status.groups.size() << " groups\n";
    return 0;
}

int run(const std::vector<std::string>& args) {
    EngineConsoleOutput::showLog = false; // warnings would be lost in it
    if (args.size() > 1 && args.size() < 4 && args[0] == "--sample-game") {
        const std::filesystem::path target = std::filesystem::absolute(args[1]);
        const std::string address = args.size() > 2 ? args[2] : "file://" + target.string();
        if (isPlain(address)) return explain();
        Folders::useSystem("game-client");
        // Lives until the report has been made, because the bundles are built from the tables in
        // it. Returning deletes the folder.
        const WorkFolder work;
        Folders::data = work.path;
        Logger::Init("", {std::make_shared<Warnings>()});
        return report(makeSampleGame(target, address));
    }
    int32_t version = 0;
    // The count is tested first, so the arguments read after it exist. Four are the least: target,
    // address, version and one folder.
    if (args.size() < 4 || !tryParse(args[2], version) || isPlain(args[1])) return explain();
    ContentMaker maker(args[0], args[1]);
    for (std::size_t i = 3; i < args.size(); ++i) {
        // Takes off a slash at the end, which would leave the name empty: "in/cab_table" and
        // "in/cab_table/" both give the name "cab_table", and so both go to addData.
        const std::filesystem::path folder = std::filesystem::path(args[i] + "/").parent_path();
        const std::string name = folder.filename();
        name.starts_with("cab_") ? maker.addData(name, folder) : maker.addAssets(folder);
    }
    // Comes after all folders are added, since files from several of them can belong to one
    // bundle.
    return report(maker.make(version));
}

} // namespace
} // namespace game

int main(int count, char** arguments) {
    return game::runTool(count, arguments, game::run);
}
