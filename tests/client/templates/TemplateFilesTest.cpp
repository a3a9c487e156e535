/*
 * Walks the template files that lie beside the sample data and checks them against the code that
 * reads them. Some tests get their files from filesIn, which also points Folders::program at the
 * right place; the others set that shared folder themselves before they load anything. The blows
 * are checked from the other side: the skill table says which effects must be found.
 */
#include <gtest/gtest.h>

#include "client/app/modules/ModuleManager.h"
#include "client/assets/loading/AssetLoader.h"
#include "client/battle/presentation/effects/EffectTable.h"
#include "core/text/TextUtil.h"
#include "data/framework/Data.h"
#include "data/skills/SkillData.h"
#include "data/skills/SkillTable.h"
#include "engine/templates/TemplatePath.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestTexts.h"
#include "tests/support/client/EveryComponent.h"
#include "tools/Client/SampleFiles.h"

namespace game {
namespace {

// All templates below a folder, but for those that hold no objects.
std::vector<std::string> filesIn(const std::string& wanted) {
    Folders::program = sampleDataDir().parent_path();
    const auto folder = Folders::program / "templates";
    std::vector<std::string> files;
    for (const auto& each : std::filesystem::recursive_directory_iterator(folder / wanted)) {
        // Paths are kept relative and with forward slashes, so that the prefixes below match on
        // Windows too.
        const std::string path = each.path().lexically_relative(folder).generic_string();
        const bool isData = path.starts_with("Data/") || path.starts_with("EffectData/");
        // An empty name walks the whole folder and keeps what lies outside Data and EffectData. A
        // name within these two keeps its files, and any other name gives an empty list.
        if (each.is_regular_file() && isData == !wanted.empty()) files.push_back(path);
    }
    return files;
}

TEST(TemplateFiles, HaveAllPartsOfTheirClasses) {
    TestEngine engine;
    const std::vector<std::string> files = filesIn("");
    EXPECT_FALSE(files.empty());
    for (const std::string& path : files) {
        EXPECT_EQ(Templates::missingParts(path), std::vector<std::string>()) << path;
    }
}

TEST(TemplateFiles, HaveNamesOfTheirOwnInAllSubjects) {
    std::map<std::string, std::string> found;
    for (const std::string& file : filesIn("")) {
        // emplace leaves an entry that is there already, so on a clash other is the earlier file.
        // Names that differ only in case clash as well.
        const auto [other, isNew] = found.emplace(toLower(templatePath(file)), file);
        EXPECT_TRUE(isNew) << file << " hides " << other->second;
    }
}

TEST(TemplateFiles, EffectsShowWhatIsThere) {
    TestEngine engine;
    for (const std::string& path : filesIn("EffectData")) {
        EffectData effect;
        EXPECT_TRUE(Templates::read(path, effect)) << path;
        EXPECT_TRUE(AssetLoader::LoadSceneObject(effect.eff, true, false)) << path;
    }
}

// Else a new monster strikes, and nobody sees that it hits.
TEST(TemplateFiles, ShowWhereEachBlowLands) {
    const TestEngine engine;
    Folders::program = sampleDataDir().parent_path();
    const SampleData data;
    EffectTable::load();
    for (const SkillData* const skill : Data::SkillTable()->GetAll()) {
        // oper0 is read below, so skills without damage have to be passed over first.
        if (skill->isPassive() || !skill->IsDamageSkill()) continue;
        const EffectId hit(skill->getEffPath(*skill->oper0), Text("hit"));
        EXPECT_TRUE(EffectTable::findEffectData(hit)) << skill->GetId();
    }
}

TEST(TemplateFiles, AreNotNeededByAnyComponent) {
    TestEngine engine;
    Folders::program = sampleDataDir().parent_path();
    useSampleFiles(); // which may leave no tables loaded
    const SampleData data;
    const TestTexts texts;
    makeEveryComponent(engine);
    ModuleManager::Release(); // that some of them have started
    ModuleManager::ClearError();
}

} // namespace
} // namespace game
