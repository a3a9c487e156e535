/*
 * Adds effects to the process-wide EffectTable by way of template files held in Templates. Each
 * add builds the path table anew, and the destructor drops the added files before it loads the
 * table again, so that the reload does not meet them.
 */
#pragma once

#include <string>

#include "client/battle/presentation/effects/EffectPathTable.h"
#include "client/battle/presentation/effects/EffectTable.h"
#include "engine/device/Folders.h"
#include "engine/templates/Templates.h"

namespace game {

// The effects of the sample game, and more that only a test has:
//
//     TestEffects effects;
//     effects.add("_etc", "gleam#0", {"eff Effect/Gleam", "lifetime 2"});
class TestEffects {
public:
    TestEffects() { EffectTable::load(); }
    ~TestEffects() {
        Templates::removeAddedFiles();
        EffectTable::load();
    }

    const EffectData& add(const std::string& group, const std::string& name,
                          const std::vector<std::string>& fields) {
        std::string text = "effect:\n";
        for (const std::string& each : fields) text += "  " + each + "\n";
        const std::string path = "EffectData/" + group + "/" + name;
        Templates::addFile(path, text);
        added_.emplace_back("effectdata/" + group, path);

        auto table = std::make_unique<EffectPathTable>();
        table->AddFiles(Folders::program / "templates/EffectData");
        // The new table replaces the former one, so the effects added earlier must be entered
        // again.
        for (const auto& [folder, file] : added_) table->Add(folder, file);
        EffectTable::init(std::move(table));
        // "gleam#0" is looked up as "gleam" and "0". The name needs its '#': without one, both
        // parts would be the whole name.
        const std::size_t mark = name.find('#');
        return *EffectTable::findEffectData(
            {Text("effectdata/" + group), Text(name.substr(0, mark)), Text(name.substr(mark + 1))});
    }

private:
    std::vector<std::pair<std::string, std::string>> added_;
};

} // namespace game
