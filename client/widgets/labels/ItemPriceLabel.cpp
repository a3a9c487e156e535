/*
 * Writes a price in materials as a list of counts and names into the label of its object. Any
 * other price, or one that lists no materials, is left to PriceLabel.
 */
#include "client/widgets/labels/ItemPriceLabel.h"

#include "client/assets/text/WithComma.h"
#include "client/widgets/texts/ItemDescTool.h"
#include "engine/objects/SceneObject.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Label.h"

namespace game {

AUTHORED(ItemPriceLabel, PriceLabel)

void ItemPriceLabel::Set(const StorePriceInfo& price, int32_t amount) {
    const auto items = price.GetPaymentMaterials();
    if (price.paymentType != RewardType::Material || items.empty()) return PriceLabel::Set(price, amount);
    std::string text;
    for (const StorePriceMaterialElem& each : items) {
        const std::string name = " " + ItemDescTool::BuildName(each.itemType);
        // The comma is left out before the first entry, and the product is computed in 64 bits so
        // that large amounts don't overflow.
        text += WithComma::ConvertWithPrefix(text.empty() ? "" : ", ", int64_t{each.reqNum} * amount, name);
    }
    object()->need<Label>().setText(text);
}

} // namespace game
