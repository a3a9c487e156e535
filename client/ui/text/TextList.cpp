/*
 * Drops the oldest line when an Add exceeds MaxCount, and hands the rest to the grid by index,
 * oldest first.
 */
#include "client/ui/text/TextList.h"

#include "engine/templates/Authored.h"
#include "engine/ui/Label.h"

namespace game {

AUTHORED(TextList, Component, rows<Label>(grid), MaxCount)

void TextList::Add(std::string p) {
    msgs_.push_back(std::move(p));
    if (count() > MaxCount) msgs_.pop_front();
}

void TextList::Set(int32_t idx, SceneObject& obj, bool) {
    obj.need<Label>().setText(msgs_[idx]);
}

} // namespace game
