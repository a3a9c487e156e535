#include "tools/AssetBundles/SampleGame.h"

#include <set>

#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/text/TextUtil.h"
#include "core/tools/FileSystemDataProvider.h"
#include "core/tools/FileUtil.h"
#include "engine/device/Folders.h"
#include "engine/templates/Authored.h"
#include "engine/templates/TemplateReader.h"
#include "tools/AssetBundles/ContentMaker.h"
#include "tools/Client/ContentFaults.h"
#include "tools/Client/SampleFiles.h"

namespace game {

// The faults without those that only follow from a row that cannot be read, each with its reason.
static std::string causesOf(const std::string& faults) {
    std::string causes;
    bool isCause = false;
    for (const std::string_view line : split(faults, '\n')) {
        if (!line.starts_with('\t')) // which goes on with the line before
            isCause = line.find("errorValue") != line.npos && !line.starts_with("[DataLoad_]"); // told twice
        if (isCause) (causes += line) += '\n';
    }
    return causes.empty() ? faults : causes;
}

static void findComponents(const std::vector<TemplateText::Node>& objects, std::set<std::string>& names) {
    for (const TemplateText::Node& object : objects) {
        for (const ComponentType* const each : object.components) names.insert(each->name);
        findComponents(object.children, names);
    }
}

// Gives the components that they name. Logs what is wrong with one: it would leave players without that
// window or field.
static std::set<std::string> readTemplates() {
    std::set<std::string> names;
    const auto folder = Folders::program / "templates";
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        if (!file.is_regular_file() || file.path().extension() != ".txt")
            continue; // copies that editors keep
        const std::string path = file.path().lexically_relative(folder).generic_string();
        const TemplateText text(FileUtil::readText(file.path()));
        try {
            findComponents(text.roots(), names);
            if (path.starts_with("Data/") || path.starts_with("EffectData/"))
                continue; // they hold no objects
            for (const TemplateRoot& root : TemplateReader(nullptr).read(text)) root.object->destroyNow();
        } catch (const std::exception& e) {
            Logger::Error(format("{0}, {1}", path, e.what()));
        }
    }
    return names;
}

// What only clients of this version may know of the game's files. Earlier ones go on with the new things, and
// say so when they lack a component.
static void describeVersion(const std::filesystem::path& folder, std::string faults) {
    std::set<std::string> names;
    faults += faultsOf([&] { names = readTemplates(); });
    if (!faults.empty()) throw Exception("The templates have faults, so nothing is made of them:\n" + faults);
    std::string components;
    for (const std::string& name : names) (components += name) += '\n';
    FileUtil::writeText(folder / "Components.txt", components);
    FileUtil::writeText(folder / "ItemTypes.csv",
                        FileUtil::readText(Folders::program / "sampledata/ItemTypes.csv"));
}

DataStatus makeSampleGame(const std::filesystem::path& target, const std::string& address) {
    constexpr int32_t version = 1;
    std::string faults;
    // Makes the binary tables and texts. Other errors are those of Data/Look, which says what needs a
    // picture.
    const std::string all = faultsOf([&] { faults = useSampleFiles(); });
    if (!faults.empty())
        throw Exception("The tables have faults, so nothing is made of them:\n" + causesOf(faults));
    describeVersion(FileSystemDataProvider::getFolder("cab_bintable"), all);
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
