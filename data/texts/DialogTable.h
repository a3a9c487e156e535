#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/assets/AssetPath.h"
#include "core/generic/Enum.h"
#include "data/csv/CSVTableDataMultiLine.h"
#include "data/framework/LocalTable.h"
#include "data/texts/LocalStringSet.h"

namespace game {

// How a step of a dialog is shown.
GAME_ENUM(DialogType, None, Left, Balloon, Timeline, RightTop, RightTop_)

// A scripted conversation.
class DialogData : public CSVTableDataMultiLine, public IData<std::string> {
public:
    // What one talker says.
    class Step {
    public:
        TexturePath talkerL; // the portraits on both sides
        Text tag;
        Text talkerName;
        TexturePath talkerR;
        DialogType dialogType = DialogType::None;
        LocalStringSet msg;
        float time = 0; // seconds
        Text waitfor;   // an object that must be active first; only a table from source files has it
        Text btn;       // that the player has to press
        Text indicate;  // what it points at
        bool fullscreen = false;
        bool reversehighlight = false;
        std::vector<SoundPath> voicefiles; // one after another

        bool empty() const { return msg.IsEmpty(); }

        bool cells(CSVCells& c);
        void sync(ISynchronizer& s);
    };

    std::string id;
    std::vector<Step> steps; // all with a message

    int32_t getVoiceFileCount() const;
    void SetNation(LanguageType nation);

    std::string GetId() const override { return id; }
    void SetId(std::string value) override { id = std::move(value); }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class DialogTable : public LocalTable<DialogData, std::string> {
public:
    // Whether the dialog begins at the top right, where it does not stop the game.
    bool isRightTopDialog(std::string_view dlg) const;
    // Whether one of the dialogs has a step of another kind than RightTop, or is not there.
    bool shouldWait(std::span<const std::string> list) const;
};

} // namespace game
