#pragma once

#include <string>

#include "client/ui/windows/Parts.h"

namespace game {

class PetSchema;
class StoreData;
class VehicleSchema;

// A way to get a new pet or vehicle, and what it costs.
class PetSummonBtn : public Component {
public:
    Ref<Image> img;
    Ref<Label> title;
    Ref<Image> stone; // its picture
    Ref<Label> stoneLabel;
    Ref<Button> Btn_Summon, Btn_Chances; // who may come
    COMPONENT
};

// Summons for stones.
class CompanionSummonWindowBase : public WidgetWindow {
public:
    Ref<SmartGrid> grid;
    COMPONENT

protected:
    virtual const char* scarce() const = 0; // the colour of a price that the player cannot pay
};
// Row is PetSchema or VehicleSchema.
template <class Row>
class CompanionSummonWindow : public CompanionSummonWindowBase {
public:
    void DoInvalidate() override;

private:
    void show(const StoreData& entry, PetSummonBtn& card);
    void OnSummon(const StoreData& entry);
};

// Without a pet the player leaves the window of pets as well.
class PetSummonWindow : public CompanionSummonWindow<PetSchema> {
public:
    bool Close() override;
    COMPONENT

private:
    const char* scarce() const override { return "cc6600"; }
};
class VehicleSummonWindow : public CompanionSummonWindow<VehicleSchema> {
public:
    bool Close() override;
    COMPONENT

private:
    const char* scarce() const override { return "DC731B"; }
};

} // namespace game
