/*
 * Keeps, for each character, the set of ids that are new to it and the badges that show them.
 * AddNew and Read load the set of the current character through ids(), change it, write it back as
 * one text and then invalidate the registered badges. Those badges ask the set again in their
 * Check, so the set holds the state and the badges keep just what they look for.
 */
#include "client/news/badges/LocalSavedNotifier.h"

#include <algorithm>

#include "client/app/storage/SaveDataField.h"
#include "client/net/session/Session.h"
#include "core/generic/EnumUtil.h"
#include "core/text/Format.h"
#include "core/text/TextUtil.h"
#include "data/craft/CraftData.h"
#include "data/items/ItemData.h"
#include "engine/templates/Authored.h"
#include "records/team/items/ItemSchema.h"

namespace game {

AUTHORED(CraftNotifierWidget, NotifierWidget)
AUTHORED(CraftTabNotifierWidget, NotifierWidget)
AUTHORED(ItemNotifierWidget, NotifierWidget)
AUTHORED(ItemTabNotifierWidget, NotifierWidget, slotType)

// The names are those of their records, by which all clients have saved them.
LocalSavedNotifier LocalSavedNotifier::recipes("CraftData");
LocalSavedNotifier LocalSavedNotifier::items("ItemSchema");

// The character is part of the key, so two of them on one device do not mix: character 42 keeps
// its recipes under "LSN.42.CraftData".
static std::string keyOf(const std::string& kind) {
    return format("LSN.{0}.{1}", Notifier::teamId, kind);
}

// Loads lazily: the exchange notes the current character and gives the former one, so the saved
// text is read again only when they differ. A reference kept from before shows the other
// character's ids after that.
const std::set<std::string, std::less<>>& LocalSavedNotifier::ids() {
    if (std::exchange(loadedTeamId_, Notifier::teamId) == Notifier::teamId) return ids_;
    ids_.clear();
    const std::string saved = ClientSaveData::GetString(keyOf(kind_));
    for (const std::string_view id : split(saved, ';')) {
        // An empty part would otherwise count as a new thing in GetCount().
        if (!id.empty()) ids_.emplace(id);
    }
    return ids_;
}

// Joins the ids as "a;b;c", so an id must not contain a semicolon, or it would come back as
// several.
void LocalSavedNotifier::save() const {
    std::string text;
    for (const std::string& id : ids_) text += (text.empty() ? "" : ";") + id;
    ClientSaveData::SetString(keyOf(kind_), text);
}

void LocalSavedNotifier::AddNew(const std::string& id) {
    // Must come first: save() writes under the current character's key, and ids_ may still be the
    // former one's.
    ids();
    ids_.insert(id);
    save();
    InvalidateWidgets();
}
void LocalSavedNotifier::Read(const std::string& id) {
    ids();
    if (ids_.erase(id) > 0) save();
    InvalidateWidgets();
}

// The set is sorted, so ids with this prefix stand together, and lower_bound finds the first of
// them if there is one. With "A.1", "B.2" and "B.3", the prefix "B." leads to "B.2".
bool LocalSavedNotifier::CheckCategory(std::string_view category) {
    const auto first = ids().lower_bound(category);
    return !category.empty() && first != ids_.end() && first->starts_with(category);
}

void LocalSavedNotifier::RegisterWidget(NotifierWidget& widget) {
    // A menu's badge comes here once for each child that registers it, but one entry is enough.
    if (std::ranges::count(widgets_, &widget, &Ref<NotifierWidget>::get) == 0) widgets_.emplace_back(&widget);
}
void LocalSavedNotifier::InvalidateWidgets() {
    std::erase_if(widgets_, [](const auto& widget) { return !widget; });
    // Goes over a copy, so that a badge that registers another one while it is redrawn does not
    // upset the loop.
    const auto widgets = widgets_;
    for (const auto& widget : widgets) {
        if (widget) widget->Invalidate();
    }
}

// --- Recipes ---

void CraftNotifierWidget::Set(const CraftData* recipe) {
    data_ = recipe;
    Invalidate();
}
int32_t CraftNotifierWidget::Check() {
    return data_ && LocalSavedNotifier::recipes.Check(data_->notifierId);
}

void CraftTabNotifierWidget::Set(JobType job, const std::string& category) {
    // The closing dot keeps a prefix from matching longer names: "2.Ring." does not take in
    // "2.Rings.".
    category_ = toText(job) + "." + (category.empty() ? "" : category + ".");
    Invalidate();
}
int32_t CraftTabNotifierWidget::Check() {
    // The prefix is empty only before Set, and then the badge gives a number. After it the answer
    // is just 1 or 0.
    return category_.empty() ? LocalSavedNotifier::recipes.GetCount()
                             : LocalSavedNotifier::recipes.CheckCategory(category_);
}

// --- Costumes ---

void ItemNotifierWidget::Set(const ItemSchema* item) {
    id_ = item ? item->Id : 0;
    Invalidate();
}
int32_t ItemNotifierWidget::Check() {
    return id_ != 0 && LocalSavedNotifier::items.Check(toText(id_));
}

// Goes through the costumes that the character owns, so a saved id whose costume is gone is not
// counted. Three new costumes for one slot give 1 on the tab of that slot and 3 on the one for
// None.
int32_t ItemTabNotifierWidget::Check() {
    const TeamInfo* const mine = Session::getTeamInfo();
    if (!mine || LocalSavedNotifier::items.ids().empty()) return 0;
    const auto count = static_cast<int32_t>(std::ranges::count_if(mine->inventory.costumes, [&](auto& item) {
        const bool isThere = slotType == ItemSlotType::None || item->data()->slot == slotType;
        return isThere && LocalSavedNotifier::items.Check(toText(item->Id));
    }));
    return slotType == ItemSlotType::None ? count : std::min(count, 1);
}
// The tab's badge shows new items, and items that can be combined.
void ItemTabNotifierWidget::DoRegister(NotifierWidget& other) {
    LocalSavedNotifier::items.RegisterWidget(other);
    NotifierManager::RegisterWidget(NotifyType::Combine, other);
}

} // namespace game
