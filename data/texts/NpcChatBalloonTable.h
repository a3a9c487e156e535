#pragma once

#include <string>
#include <vector>

#include "core/assets/AssetPath.h"
#include "core/generic/Enum.h"
#include "data/csv/CSVTableDataMultiLine.h"
#include "data/framework/LocalTable.h"
#include "data/texts/LocalStringSet.h"

namespace game {

// When somebody says something.
GAME_ENUM(NpcChatType, Greeting1, Greeting2, QuestStart, QuestAccept, QuestComplete, Count, TaskComplete,
          None = -1)

class NpcChatBalloonElement {
public:
    NpcChatType type = NpcChatType::None;
    LocalStringSet msg;
    Text seqid; // how the speaker moves
    SoundPath voiceFile;

    bool cells(CSVCells& c);
    void sync(ISynchronizer& s);
};

// What the people of a field say to whoever passes. The first line of the source has room for five elements,
// each further one for one.
class NpcChatBalloonData : public CSVTableDataMultiLine, public IData<std::string> {
public:
    std::string id;
    std::vector<NpcChatBalloonElement> elems;

    void SetNation(LanguageType nation);

    std::string GetId() const override { return id; }
    void SetId(std::string value) override { id = std::move(value); }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class NpcChatBalloonTable : public LocalTable<NpcChatBalloonData, std::string> {
public:
    const NpcChatBalloonData* Find(std::string_view id) const { return Get(id); }
};

} // namespace game
