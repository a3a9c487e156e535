#pragma once

#include <string>
#include <vector>

#include "core/assets/AssetPath.h"
#include "data/csv/CSVTableDataMultiLine.h"
#include "data/framework/DataTable.h"

namespace game {

// Transitions that several scenes share, under a tag.
class SceneTransitionCommonData : public CSVTableDataMultiLine, public IData<std::string> {
public:
    std::string tag;
    std::vector<ResourcePath> transitions; // empty ones stand for no transition

    // Draws a path, each with the same chance.
    ResourcePath getRandomOne() const;

    std::string GetId() const override { return tag; }
    void SetId(std::string value) override { tag = std::move(value); }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class SceneTransitionCommonTable : public DataTable<SceneTransitionCommonData, std::string> {};

} // namespace game
