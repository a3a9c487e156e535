/*
 * Fills the tabs by which a player picks a channel or a whisper partner. Each Set writes the
 * caption, marks the tab and puts the channel or partner into the click callback, so that the
 * owner learns what was picked. A channel's caption is known at once, while a partner's comes
 * through AvatarManager.
 */
#include "client/social/chat/ChatTab.h"

#include "client/net/stores/AvatarManager.h"
#include "client/texts/DeletedName.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/windows/Window.h"
#include "records/guild/AvatarGuildSchema.h"

namespace game {

AUTHORED(ChatTab, TabMenu, mark)
AUTHORED(WhisperTab, TabMenu, mark)

static std::string nameOf(ChatType type, const Text& enteredFieldId) {
    if (type != ChatType::Public) return textOf("chattype", type);
    return enteredFieldId.empty() ? textOf("chattype", "notconnected")
                                  : FieldDescTool::buildFieldName(enteredFieldId.get());
}

void ChatTab::Set(ChatType chatType, bool selected, std::function<void(ChatType)> onSelected,
                  const Text& enteredFieldId) {
    setText(nameOf(chatType, enteredFieldId));
    setSelected(selected);
    callback = [chatType, picked = std::move(onSelected)](TabMenu&) { picked(chatType); };
}

void WhisperTab::Set(uint64_t partner, bool selected, std::function<void(uint64_t)> onSelected) {
    // A redraw for the same partner keeps the name that is there; the dots only stand in after a
    // change.
    if (std::exchange(teamId_, partner) != partner) setText("…");
    setSelected(selected);
    callback = [partner, picked = std::move(onSelected)](TabMenu&) { picked(partner); };
    AvatarManager::Get(partner, this, [this](uint64_t id, const AvatarManager::Card& card) {
        // The tab may have passed to another partner before the card comes, so one for a former id
        // is dropped.
        if (id == teamId_) setText(card ? card->teamName.get() : deletedName());
    });
}

} // namespace game
