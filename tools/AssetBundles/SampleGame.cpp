#include "tools/AssetBundles/SampleGame.h"

#include "core/generic/Exception.h"
#include "core/text/TextUtil.h"
#include "core/tools/FileSystemDataProvider.h"
#include "core/tools/FileUtil.h"
#include "engine/device/Folders.h"
#include "tools/AssetBundles/ContentMaker.h"
#include "tools/Client/SampleFiles.h"

namespace game {

// The faults without those that only follow from a row that cannot be read.
static std::string causesOf(const std::string& faults) {
    std::string causes;
    for (const std::string_view line : split(faults, '\n')) {
        if (line.find("errorValue") != line.npos) (causes += line) += '\n';
    }
    return causes.empty() ? faults : causes;
}

DataStatus makeSampleGame(const std::filesystem::path& target, const std::string& address) {
    constexpr int32_t version = 1;
    const std::string faults = useSampleFiles(); // which makes the binary tables and texts
    if (!faults.empty())
        throw Exception("The tables have faults, so nothing is made of them:\n" + causesOf(faults));
    ContentMaker maker(target, address);
    for (const char* folder : {"assets", "templates"}) maker.addAssets(Folders::program / folder);
    for (const char* bundle : {"cab_bintable", "cab_binlocalstring", "cab_binlocaldata", "cab_etclist",
                               "cab_collisiondata", "cab_precomputemap", "cab_video"}) {
        maker.addData(bundle, FileSystemDataProvider::getFolder(bundle));
    }
    DataStatus status = maker.make(version);
    maker.addServers("LIVE", version, FileUtil::readText(Folders::program / "sampledata/ServerStatus.json"));
    return status;
}

} // namespace game
