#pragma once

#include <cstdint>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "client/news/badges/NotifierWidget.h"
#include "data/items/ItemSlotType.h"

namespace game {

class CraftData;
class ItemSchema;
enum class JobType : int32_t;

// The things of one kind that are new to the character: it has got them, and the player has not looked at
// them yet. Each character has its own, saved on this device.
class LocalSavedNotifier {
public:
    static LocalSavedNotifier recipes; // by CraftData::notifierId
    static LocalSavedNotifier items;   // costumes, by their ids

    explicit LocalSavedNotifier(std::string_view kind) : kind_(kind) {}

    void AddNew(const std::string& id);
    void Read(const std::string& id); // the player has looked at it
    int32_t GetCount() { return static_cast<int32_t>(ids().size()); }
    bool Check(const std::string& id) { return ids().contains(id); }
    bool CheckCategory(std::string_view category); // whether any id begins so. No for the empty one
    const std::set<std::string, std::less<>>& ids();

    void RegisterWidget(NotifierWidget& widget); // drawn anew whenever the set changes

private:
    void save() const;
    void InvalidateWidgets();

    const std::string kind_;
    uint64_t loadedTeamId_ = 0; // whose they are; 0 before the first
    std::set<std::string, std::less<>> ids_;
    std::vector<Ref<NotifierWidget>> widgets_;
};

// On a recipe that is new.
class CraftNotifierWidget : public NotifierWidget {
public:
    void Set(const CraftData* recipe); // null for none
    int32_t Check() override;
    void DoRegister(NotifierWidget& other) override { LocalSavedNotifier::recipes.RegisterWidget(other); }
    COMPONENT

private:
    const CraftData* data_ = nullptr;
};

// On the tab of a job, or of one of its categories, that has new recipes. Without a job: on what leads to all
// of them.
class CraftTabNotifierWidget : public NotifierWidget {
public:
    void Set(JobType job, const std::string& category = {});
    int32_t Check() override;
    void DoRegister(NotifierWidget& other) override { LocalSavedNotifier::recipes.RegisterWidget(other); }
    COMPONENT

private:
    std::string category_; // how the ids of its recipes begin
};

// On a costume that is new.
class ItemNotifierWidget : public NotifierWidget {
public:
    void Set(const ItemSchema* item); // null for none
    int32_t Check() override;
    void DoRegister(NotifierWidget& other) override { LocalSavedNotifier::items.RegisterWidget(other); }
    COMPONENT

private:
    uint64_t id_ = 0;
};

// On the tab of a place on the character for which there are new costumes. None stands for all places.
class ItemTabNotifierWidget : public NotifierWidget {
public:
    ItemSlotType slotType = ItemSlotType::None;

    int32_t Check() override; // those that still lie in the wardrobe
    void DoRegister(NotifierWidget& other) override;
    COMPONENT
};

} // namespace game
