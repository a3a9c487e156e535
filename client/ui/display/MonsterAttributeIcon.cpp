/*
 * Shows a character's attributes as a row of icons. Slots are copied from a sample when needed and
 * kept for later characters, so each Set() must undo what the last one left: it hides all slots,
 * fills those it needs and widens the ones whose picture asks for it. A slot remembers its normal
 * widths for that purpose.
 */
#include "client/ui/display/MonsterAttributeIcon.h"

#include "client/ui/display/MonsterAttibuteUtil.h"
#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/helpers/GUIHelper.h"
#include "data/characters/ChrData.h"
#include "data/framework/Data.h"
#include "engine/templates/Authored.h"

namespace game {

using Attribute = MonsterAttributeIcon::Attribute;
AUTHORED(Attribute, Component, optional(icon), optional(seperator))
AUTHORED(MonsterAttributeIcon, Component, sampleAttribute, lineMaxIconCount)

// --- One icon ---

static void setWidth(SceneObject& slot, float width) {
    auto* const layout = slot.get<LayoutElement>();
    if (layout) layout->minWidth = layout->preferredWidth = width;
}

void Attribute::onCreate() {
    // Taken before any alignment, as the width to which Set() returns the slot.
    initWidth_ = Rect::of(*object()).size().x;
}

void Attribute::Set(const TexturePath& imgpath, bool noseperator) {
    if (!icon) return;
    GUIHelper::setSprite(icon, imgpath);
    icon->object()->setActive(true);
    EngineHelper::setActive(seperator, !noseperator);
    object()->setActive(true);
    // Only a slot that was widened for an earlier picture needs its old widths back; clearing the
    // flag lets the next alignment save them again.
    if (!std::exchange(isAligned_, false)) return;
    Rect& rect = Rect::of(*icon->object());
    rect.setSize({iconWidth_, rect.size().y});
    setWidth(*object(), initWidth_);
}

void Attribute::alignToPicture() {
    const Texture* const picture = icon ? icon->picture.get() : nullptr;
    if (!picture || picture->height() == 0) return;
    Rect& rect = Rect::of(*icon->object());
    // An icon 40 high with a picture of 120 x 60 becomes 80 wide.
    const float width =
        rect.size().y * static_cast<float>(picture->width()) / static_cast<float>(picture->height());
    // Only the first alignment saves the width. A second one in a row would save the widened value
    // and lose the normal one.
    if (!std::exchange(isAligned_, true)) iconWidth_ = rect.size().x;
    rect.setSize({width, rect.size().y});
    setWidth(*object(), width + (seperator ? Rect::of(*seperator->object()).size().x : 0));
}

// --- The row ---

void MonsterAttributeIcon::Set(const RaceType& racetype) {
    if (const ChrData* const data = Data::GetChrData(racetype)) Set(*data);
}

void MonsterAttributeIcon::Set(const ChrData& chrdata) {
    const auto attrs = MonsterAttibuteUtil::GetAttributes(chrdata);
    // The list only grows, up to the longest row shown so far.
    while (attributeList_.size() < attrs.size()) {
        SceneObject* const sample = sampleAttribute->object();
        attributeList_.push_back(Templates::copy(*sample, sample->parent())->get<Attribute>());
    }
    // Hides the slots that a shorter row leaves over; Set() shows the needed ones again.
    Clear();
    for (std::size_t i = 0; i < attrs.size(); ++i) {
        // With 12 attributes and a limit of 9, the 9th and the 12th have no separator.
        attributeList_[i]->Set(attrs[i].tex, i + 1 == lineMaxIconCount || i + 1 == attrs.size());
        // Has to follow Set(), which supplies the picture to measure and takes back any earlier
        // alignment.
        if (attrs[i].alignImage) attributeList_[i]->alignToPicture();
    }
}

void MonsterAttributeIcon::Clear() {
    for (Attribute* const each : attributeList_) each->Disable();
}

} // namespace game
