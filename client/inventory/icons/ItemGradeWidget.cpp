/*
 * Shows a grade with a picture from a table that is built once, or with its letters where the
 * picture cannot be loaded. The last grade is remembered, so setting it again costs nothing, and a
 * click reports it.
 */
#include "client/inventory/icons/ItemGradeWidget.h"

#include <array>

#include "client/inventory/icons/GradeGround.h"
#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/helpers/GUIHelper.h"
#include "core/generic/EnumUtil.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ItemGradeWidget, IGradeMark, img, optional(selected), setNativeSize, named)

namespace {

struct Pictures {
    TexturePath normal, highQuality; // each may be none
};

const Pictures& picturesOf(GradeType grade) {
    static const auto all = [] {
        const char* const names[][2] = {{"03", "c"}, {"04", "b"},  {"05", "a"},     {"06", "s"}, {"08", "rs"},
                                        {"09", "u"}, {"10", "ur"}, {"11", nullptr}, {"P", "p"}};
        // Entry 0 stays empty for None, and row i belongs to grade i + 1: the first row, "03" and
        // "c", is grade 1.
        std::array<Pictures, std::size(names) + 1> pictures; // by the grade
        for (std::size_t i = 0; i < std::size(names); ++i) {
            const auto& [normal, highQuality] = names[i];
            pictures[i + 1].normal =
                TexturePath(std::string("icon/EquipNEtc_sprite/n_grade_") + normal + ".png");
            if (!highQuality) continue;
            pictures[i + 1].highQuality =
                TexturePath(std::string("images/n_com_icon/grade_") + highQuality + "_icon.png");
        }
        return pictures;
    }();
    const auto index = static_cast<std::size_t>(grade);
    // A grade beyond the table gets the empty entry, which makes Set hide the image.
    return index < all.size() ? all[index] : all[0];
}

} // namespace

void ItemGradeWidget::Set(GradeType grade, bool useHighQualityIcon) {
    if (grade == grade_) return;
    grade_ = grade;
    const Pictures& pictures = picturesOf(grade);
    const TexturePath& picture = useHighQualityIcon ? pictures.highQuality : pictures.normal;
    if (!EngineHelper::setActive(img, !picture.isEmpty())) return;
    showGradeGround(*img, picture, toText(grade));
    img->sign = Sign();
    // Must follow showGradeGround, as it depends on whether a picture was loaded.
    img->caption = named && !img->picture ? toText(grade) : "";
    if (setNativeSize) img->setNativeSize();
}

void ItemGradeWidget::SetCallback(std::function<void(GradeType)> callback) {
    callback_ = std::move(callback);
    // The handler is added once only, or each new callback would make a click count again. It
    // reads callback_ when clicked, so replacing that is enough.
    if (!std::exchange(isButton_, true)) GUIHelper::AddButtonHandler(object(), [this] { OnClick(); });
}
void ItemGradeWidget::OnClick() {
    if (callback_) callback_(grade_);
}

} // namespace game
