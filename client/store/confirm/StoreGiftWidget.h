#pragma once

#include <cstdint>
#include <memory>

#include "client/ui/windows/Parts.h"

namespace game {

class AvatarGuildSchema;
class AvatarWidget;
class PriceWidget;
class StoreData;

// Buys something for another character, whom the player finds by his name. He gets it by mail.
class StoreGiftWidget : public ModalWindow {
public:
    Ref<TextInput> inputName;
    Ref<Button> Btn_Find, Btn_Confirm, Btn_Close;
    Ref<AvatarWidget> avt;
    Ref<PriceWidget> price;

    using ModalWindow::Show;
    static void Show(const StoreData& data, int32_t priceIdx, int32_t amount);

    void Set(const StoreData& data, int32_t priceIdx, int32_t amount);

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void find();
    void nobody();
    void send();

    const StoreData* data_ = nullptr;
    int32_t priceIdx_ = 0, amount_ = 0;
    std::shared_ptr<AvatarGuildSchema> avtInfo_; // who gets it; null before he is found
    bool finding_ = false;                       // or found: another name begins anew
};

} // namespace game
