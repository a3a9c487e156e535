#pragma once

#include "data/texts/NumberedText.h"

namespace game {

// What a quest is about, at length.
class QuestDescData : public NumberedText {
public:
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class QuestDescTable : public LocalTable<QuestDescData, int32_t> {};

} // namespace game
