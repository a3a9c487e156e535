#pragma once

#include <functional>
#include <memory>
#include <string>

#include "client/inventory/sources/AcquirableInfoManager.h"
#include "client/ui/lists/SmartGrid.h"
#include "engine/ui/Label.h"

namespace game {

// One way to get a thing, in a line. A tap takes the player there, and closes the tooltip around it first.
class AcquirableListItem : public Component {
public:
    Ref<Label> text;

    void Set(std::shared_ptr<const AcquirableData> source);
    const std::shared_ptr<const AcquirableData>& data() const { return data_; }

    void onCreate() override;
    COMPONENT

private:
    void onTap();

    std::shared_ptr<const AcquirableData> data_;
};

// All ways to get a thing. Without any it is hidden, and the answer is false.
class AcquirableListWidget : public Component {
public:
    Ref<SmartGrid> grid;

    bool Set(ItemType itemType); // of an item that another one stands for, those of that one
    bool SetPet(const std::string& petType);
    bool SetVehicle(const std::string& vehicleType);
    bool DoSet(const AcquirableInfoManager::Sources& sources);
    COMPONENT
};

} // namespace game
