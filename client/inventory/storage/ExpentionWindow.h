#pragma once

#include <string>
#include <string_view>

#include "client/assets/text/LabelLocalFormat.h"
#include "client/ui/messages/PriceLabel.h"
#include "client/ui/windows/Parts.h"

namespace game {

class GameParameters;
class TeamTable;

// Sells more places for what the player's character has, one step after the other.
class ExpentionWindow : public ModalWindow {
public:
    struct Kind {
        std::string_view window;
        int32_t (TeamTable::*size)() const; // places now
        int32_t (GameParameters::*most)() const;
        const std::string& (GameParameters::*storeItem)() const; // what is bought
        const char* full;                                        // the toast for who has them all
    };
    static const Kind bag, warehouse;
    // Opens it for the next step, if there is one.
    static void Offer(const Kind& kind);

    Ref<Label> before, after; // places now and then
    Ref<LabelLocalFormat> addCount;
    Ref<PriceLabel> price;
    Ref<Button> Btn_Yes;

    void OnYes();

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    virtual const Kind& kind() const = 0;
};

class ExpentionInvenWindow : public ExpentionWindow {
public:
    COMPONENT

private:
    const Kind& kind() const override { return bag; }
};

class ExpentionWarehouseWindow : public ExpentionWindow {
public:
    COMPONENT

private:
    const Kind& kind() const override { return warehouse; }
};

} // namespace game
