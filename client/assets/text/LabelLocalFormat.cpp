#include "client/assets/text/LabelLocalFormat.h"

#include "client/assets/text/LocalStringMgr.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(LabelLocalFormat, Component, category, stringkey, textSetByCode)

void LabelLocalFormat::setParams(std::vector<FormatArg> values) {
    args_ = std::move(values);
    Invalidate();
}

void LabelLocalFormat::Invalidate() {
    if (args_.empty() && (textSetByCode || category.empty() || stringkey.empty())) return;
    if (auto* label = object()->get<Label>())
        label->setText(LocalStringMgr::getFormat(category, stringkey, args_));
}

} // namespace game
