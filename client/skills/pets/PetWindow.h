#pragma once

#include "client/skills/pets/CompanionWindow.h"
#include "client/skills/pets/PetDescPanel.h"

namespace game {

class PetSearchResultWidget;
class PetSearchWidget;

// The player's pets. One of them comes along, others search for things meanwhile.
class PetWindow : public CompanionWindow<PetSchema> {
public:
    Ref<PetDescPanel> desc;
    Ref<Button> Btn_Search;
    Ref<PetSearchWidget> search;
    Ref<PetSearchResultWidget> searchResult;

    void OnSell() override;
    void OnSearch(); // begins anew when it is open

    bool Close() override; // what lies over the list first
    void onCreate() override;
    void onEnable() override;
    COMPONENT

private:
    CompanionDescPanel<PetSchema>& panel() const override { return *desc; }
    ISelectedFilter* filter() const override;
    bool isMarked(const Companion& each) const override;
    void onClicked(const Companion& tapped) override;
    void closeModes() override;
    void offerTutorials() override;
    void RecvSearchingResult(const Companion& pet);
};

} // namespace game
