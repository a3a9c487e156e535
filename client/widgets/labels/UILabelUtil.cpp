/*
 * Checks that a label and its text exist, then writes a value into it through GUIHelper or
 * directly. Nearly all writers go through write(), which marks the texts as set by code, runs the
 * writing and then fits the label to the result. SetLocalizedParam() goes round it, because there
 * the label's own localised text stays in charge.
 */
#include "client/widgets/labels/UILabelUtil.h"

#include <algorithm>
#include <utility>

#include "client/assets/text/LocalStringMgr.h"
#include "client/ui/helpers/GUIHelper.h"
#include "core/log/Logger.h"

namespace game {

// Returns whether the part exists, so checks can be chained: the chain stops at the first missing
// part, and only that one is logged.
static bool isThere(const void* part, const char* what) {
    if (!part) Logger::Warning(std::string(what) + " is null");
    return part;
}
// The label has to be checked first, since text() is called on it.
static bool canWrite(const UILabel* label) {
    return isThere(label, "label") && isThere(label->text(), "label.text");
}

// SetDirty() must come last, because it measures the texts as they are after the writing.
template <class Write>
static void write(UILabelBase& label, Write write) {
    label.updateSetTextByCode();
    write();
    label.SetDirty();
}

void UILabelUtil::SetText(UILabel* label, const std::string& val) {
    if (canWrite(label)) write(*label, [&] { label->text()->setText(val); });
}
void UILabelUtil::SetText(UILabel* label, const std::string& txt, const std::string& val) {
    if (!canWrite(label)) return;
    write(*label, [&] {
        GUIHelper::setText(label->header, txt);
        label->text()->setText(val);
    });
}
void UILabelUtil::SetLevel(UILabel* label, int32_t lv) {
    if (canWrite(label)) write(*label, [&] { GUIHelper::setLevel(label->text(), lv); });
}
void UILabelUtil::setInt(UILabel* label, int64_t val, bool withComma) {
    // Checks by hand instead of with canWrite(), so a missing label or text is passed over without
    // a warning.
    if (label && label->text()) write(*label, [&] { GUIHelper::setInt(label->text(), val, withComma); });
}
void UILabelUtil::setLong(UILabel* label, int64_t val, bool withComma) {
    setInt(label, val, withComma);
}
void UILabelUtil::setRate(UILabel* label, int64_t remainCount, int64_t total) {
    if (canWrite(label)) write(*label, [&] { GUIHelper::setRate(label->text(), remainCount, total); });
}

void UILabelUtil::setPercent(UILabel* label, float rate, bool disableWhenZero, bool limit100percent) {
    if (!canWrite(label)) return;
    // This comes before the writing because SetDirty() does nothing on a label that is not
    // running. Without disableWhenZero the label stays shown or hidden as it was.
    if (disableWhenZero) label->object()->setActive(rate != 0);
    write(*label, [&] { GUIHelper::setPercent(label->text(), rate, 0, limit100percent); });
}
void UILabelUtil::setPercentWithAutoPlaces(UILabel* label, float rate, bool disableWhenZero) {
    if (!canWrite(label)) return;
    if (disableWhenZero) label->object()->setActive(rate != 0);
    write(*label, [&] { GUIHelper::setPercentWithAutoPlaces(label->text(), rate); });
}

void UILabelUtil::SetLocalizedString(UILabel* label, std::string_view category, std::string_view key) {
    // The string is looked up now and written like any other text, so a later change of language
    // does not look it up again.
    SetText(label, LocalStringMgr::getString(category, key));
}
void UILabelUtil::SetLocalizedParam(UILabel* label, std::vector<FormatArg> args) {
    if (!canWrite(label)) return;
    // updateSetTextByCode() is left out on purpose: it would mark the text as set by code and end
    // its following of the language. The size still has to be fitted by hand.
    GUIHelper::setParamToLocalString(label->text(), std::move(args));
    label->SetDirty();
}

void UILabelUtil::SetHeader(UILabelWithBodys* label, const std::string& titleVal) {
    if (!isThere(label, "label") || !isThere(label->header, "label.text")) return;
    write(*label, [&] { label->header->setText(titleVal); });
}
void UILabelUtil::SetBodys(UILabelWithBodys* label, const std::vector<std::string>& txts) {
    if (!isThere(label, "label")) return;
    // Without labels nothing is marked or written, only logged.
    if (label->bodys.empty()) return Logger::Warning("label.bodys is null");
    write(*label, [&] {
        // The shorter list decides. With 3 labels and 2 texts the first two are written and the
        // third keeps what it shows.
        const std::size_t count = std::min(label->bodys.size(), txts.size());
        for (std::size_t i = 0; i < count; ++i) GUIHelper::setText(label->bodys[i], txts[i]);
    });
}
void UILabelUtil::SetLocalizedString(UILabelWithBodys* label, std::string_view category,
                                     const std::vector<std::string>& txts) {
    std::vector<std::string> found;
    // Here txts holds keys, not texts. Their order is kept, so the string for key i lands in
    // bodys[i].
    for (const std::string& key : txts) found.push_back(LocalStringMgr::getString(category, key));
    SetBodys(label, found);
}

} // namespace game
