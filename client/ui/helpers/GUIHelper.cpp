/*
 * Turns values into the house text formats and puts texts, pictures, colours, sizes and click
 * actions on interface elements. The plain number setters build a string first and pass it to
 * setText, which skips a null label. Sprites and textures both end in show, which also gives a
 * sign to an image whose picture is missing. Nothing is stored here: what must last is kept in
 * components of the object, such as ButtonHandler for actions and checks, UISound for click sounds
 * and ScreenFit for refitting. Fades run over several frames as a coroutine started on the
 * component.
 */
#include "client/ui/helpers/GUIHelper.h"

#include <algorithm>
#include <cmath>
#include <memory>

#include "client/app/sound/UISound.h"
#include "client/assets/loading/AssetLoader.h"
#include "client/assets/text/KoreanParticles.h"
#include "client/assets/text/LabelLocalFormat.h"
#include "client/assets/text/LocalStringMgr.h"
#include "client/assets/text/WithComma.h"
#include "client/ui/buttons/LongPressButton.h"
#include "client/ui/display/ScreenFit.h"
#include "client/ui/display/SubImgHolder.h"
#include "core/log/Logger.h"
#include "core/math/MathHelper.h"
#include "core/math/ToInteger.h"
#include "core/text/TextUtil.h"
#include "core/time/TimeStringUtil.h"
#include "data/characters/levels/LevelTable.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "engine/assets/Assets.h"
#include "engine/look/Look.h"
#include "engine/loop/FrameLoop.h"

namespace game {

// --- Numbers ---

std::string GUIHelper::buildInt(int64_t val, bool withComma) {
    return withComma ? WithComma::Convert(val) : toText(val);
}

std::string GUIHelper::buildCount(int64_t val) {
    return val == 0 ? "" : WithComma::ConvertWithPrefix("x", val);
}

std::string GUIHelper::getStrengthenString(int32_t strengthen) {
    return format("+{0}", strengthen);
}

// Tier 1 uses sprite index 3, tier 5 index 7.
std::string GUIHelper::getTierString(int32_t tier) {
    return tier == 0 ? "0" : format("<sprite={0}>", tier + 2);
}

static std::string fixed(float number, int32_t places) {
    return Decimal(number).text("F" + toText(places));
}

// The places count only without comma, since the other way goes through an integer.
std::string GUIHelper::buildFloat(float number, int32_t places, bool withComma) {
    return withComma ? WithComma::Convert(toInteger<int64_t>(number)) : fixed(number, places);
}

std::string GUIHelper::buildPercent(float rate, int32_t places, bool limit100Percent) {
    const float percent = rate > 1 && limit100Percent ? 100 : rate * 100;
    // Negative places mean automatic: none from 1% on, below that as many as getDecimalPointPlaces
    // finds.
    if (places < 0) places = percent < 1 ? MathHelper::getDecimalPointPlaces(percent) : 0;
    // Rounded here and not left to fixed, so that the check for a fraction sees the number to be
    // shown. A rate of 0.125 without places turns 12.5 into 12 and gives "12%"; with one place,
    // 125 / 10 gives "12.5%".
    const double scale = std::pow(10.0, places);
    const auto rounded = static_cast<float>(std::nearbyint(percent * scale) / scale); // halves to even
    // A rounded value without a fraction drops its places: 0.5 with two places gives "50%", not
    // "50.00%".
    return fixed(rounded, showsFraction(rounded) ? places : 0) + "%";
}

void GUIHelper::setText(Label* label, std::string txt) {
    if (label) label->setText(std::move(txt));
}
void GUIHelper::setInt(Label* label, int64_t val, bool withComma) {
    setText(label, buildInt(val, withComma));
}
void GUIHelper::setCount(Label* label, int64_t val) {
    setText(label, buildCount(val));
}
void GUIHelper::setLevel(Label* label, int32_t lv) {
    setText(label, format("Lv.{0}", lv));
}
void GUIHelper::setStrengthen(Label* label, int32_t strengthen) {
    setText(label, getStrengthenString(strengthen));
}
void GUIHelper::setTier(Label* label, int32_t tier) {
    setText(label, getTierString(tier));
}
void GUIHelper::setRange(Label* label, int64_t aval, int64_t bval) {
    setText(label, WithComma::Range(aval, bval, false));
}
void GUIHelper::setRate(Label* label, int64_t aval, int64_t bval, bool withSpace) {
    setText(label, WithComma::Rate(aval, bval, withSpace));
}
void GUIHelper::setRate(Label* label, int64_t aval, int64_t bval, std::string_view notenough1,
                        std::string_view notenough2) {
    // Enough is shown plain, without spaces around the slash. Otherwise the slash takes the second
    // colour, together with the required amount.
    if (aval >= bval) return setRate(label, aval, bval, false);
    setText(label, format("<color=#{0}>{1}</color><color=#{2}>/{3}</color>", notenough1,
                          WithComma::Convert(aval), notenough2, WithComma::Convert(bval)));
}
void GUIHelper::setFloat(Label* label, float number, int32_t places, bool withComma) {
    setText(label, buildFloat(number, places, withComma));
}
void GUIHelper::setPercent(Label* label, float rate, int32_t places, bool limit100percent) {
    setText(label, buildPercent(rate, places, limit100percent));
}

// Moves the decimal point of the rate step by step and stops at the first digit other than 0 that
// follows a 0. For 0.05 the whole parts are 0, 0 and 5, so places is last set to 1, and the text
// is "5%". A rate of 0 or less skips the loop and gets no places.
void GUIHelper::setPercentWithAutoPlaces(Label* label, float rate) {
    if (!label) return Logger::Warning("label is null");
    int32_t places = 0;
    float digits = rate;
    bool begun = false; // whether a digit is still to come
    for (int32_t i = 0; i <= 9 && rate > 0; ++i, digits *= 10) {
        // A huge rate can grow to infinity in these steps, and the remainder of that is not a
        // number.
        const bool zero = std::isfinite(digits) && std::fmod(std::trunc(digits), 10.0f) == 0;
        if (zero) {
            begun = true;
            places = i;
        } else if (begun) {
            break;
        }
    }
    setPercent2(label, rate, places);
}

// Visibility changes only with disableOnNull. Without a duration the old text stays, whether the
// label is hidden or not.
static void setSeconds(Label* label, double seconds, bool isThere, bool disableOnNull) {
    if (!label) return;
    if (disableOnNull) label->object()->setActive(isThere);
    if (isThere) label->setText(TimeStringUtil::GetTimeString(seconds, TimeStringUtil::fmtStr.plain));
}
void GUIHelper::setDuration(Label* label, const Maybe<Duration>& duration, bool disableOnNull) {
    setSeconds(label, duration.present() ? Duration::ToSec(*duration) : 0, duration.present(), disableOnNull);
}
void GUIHelper::setDurationDays(Label* label, int32_t days, bool disableOnNull) {
    // The factor is a double because an int32_t product would overflow from 24,856 days on.
    // Without disableOnNull, 0 days are still written as a time of 0 seconds.
    setSeconds(label, days * 86400.0, days > 0 || !disableOnNull, disableOnNull);
}

void GUIHelper::SetExp(std::string_view type, int32_t maxLevel, GradeType grade, int64_t totalExp,
                       Label* label, Slider* gauge) {
    const auto& levels = Data::LoadedTable<LevelTable>();
    const int32_t level = levels.GetLevel(type, totalExp, grade);
    // From maxLevel on the gauge is simply full; returning here avoids asking for the experience
    // of a further level and dividing by it.
    if (level >= maxLevel) {
        setText(label, "MAX");
        return setValue(gauge, 1);
    }
    const int64_t required = levels.GetReqExp(type, level, grade);
    const int64_t current = levels.GetCurExp(type, totalExp, grade);
    setRate(label, current, required);
    // Both numbers count within the present level, not from the start: 300 of 1,200 fills a
    // quarter of the gauge.
    setValue(gauge, static_cast<float>(current) / static_cast<float>(required));
}
void GUIHelper::SetExp(std::string_view type, GradeType grade, int64_t totalExp, Label* label,
                       Slider* gauge) {
    SetExp(type, Data::LoadedTable<LevelTable>().GetMaxLevel(type), grade, totalExp, label, gauge);
}
// The curve comes from the game parameters, but the highest level from Data::GetMaxLevel, not from
// the curve's own entry in LevelTable.
void GUIHelper::SetCharacterExp(GradeType grade, int64_t totalExp, Label* label, Slider* gauge) {
    const std::string& curve = Data::LoadedTable<GameParameters>().monsterExpTableId;
    SetExp(curve, Data::GetMaxLevel(), grade, totalExp, label, gauge);
}

// --- Texts of the game ---

void GUIHelper::setParamToLocalString(Label* label, std::vector<FormatArg> param) {
    // A label whose object has no LabelLocalFormat keeps its text.
    auto* text = label ? label->object()->get<LabelLocalFormat>() : nullptr;
    if (text) text->setParams(std::move(param));
}

void GUIHelper::setFormat(Label* label, std::string_view category, std::string_view key,
                          const FormatArg& a0) {
    setText(label, LocalStringMgr::getFormat(category, key, {a0}));
}

// Korean particles are chosen after the value is filled in, since the right form depends on how
// the word before it ends.
void GUIHelper::setFormat2(Label* label, std::string_view fmttxt, const FormatArg& a0) {
    const std::string text = formatList(fmttxt, {a0});
    setText(label, LocalStringMgr::CurLang() == LanguageType::Korean ? chooseKoreanParticles(text) : text);
}

// Takes out the first tag and every exact copy of it. A closing tag differs from its opening one,
// so it needs another call.
bool GUIHelper::RemoveTag(std::string& str) {
    const std::size_t from = str.find('<');
    // The search starts at the "<", so a stray ">" before it does not count.
    const std::size_t to = from == std::string::npos ? from : str.find('>', from);
    if (to == std::string::npos) return false;
    str = replaceAll(str, str.substr(from, to + 1 - from), "");
    return true;
}
// Each pass shortens the text by at least two characters, so the loop ends. A "<" with no ">"
// after it stays in the text.
std::string GUIHelper::RemoveTagOfText(std::string str) {
    while (RemoveTag(str)) {
    }
    return str;
}
void GUIHelper::RemoveTagOfText(Label* label) {
    if (label) label->setText(RemoveTagOfText(label->text));
}
void GUIHelper::RemoveTagOfInput(TextInput* input) {
    if (input) input->setText(RemoveTagOfText(input->text()));
}
// One call removes one distinct tag. A text without a tag keeps its line ends too.
bool GUIHelper::RemoveTagAndCRLF(std::string& str) {
    if (!RemoveTag(str)) return false;
    std::erase_if(str, [](char c) { return c == '\n' || c == '\r'; });
    return true;
}

// --- Pictures ---

static bool show(Image* img, Texture* picture, const TexturePath& path) {
    if (!img) {
        Logger::Error("sprite is null");
        return false;
    }
    img->sign = picture ? Sign() : Look::signOf(path.path()); // nobody has drawn it yet
    // Logged only when a path was given and no sign stands in for it, so emptying an image on
    // purpose stays quiet.
    if (!picture && path && img->sign.picture.empty()) Logger::Error("Sprite is null : " + path.path());
    // Assigned even when null, so that an image used again does not keep its old picture.
    img->picture = picture;
    return picture;
}

bool GUIHelper::setSprite(Image* img, const Maybe<std::pair<TexturePath, TexturePath>>& pair) {
    const auto& [tex, subTex] = pair.get();
    if (img) SubImgHolder::SetSprite(*img, subTex);
    return show(img, AssetLoader::LoadSprite(tex, true), tex);
}

// Goes through the pair form, so that SubImgHolder is also told that there is no second picture.
bool GUIHelper::setSprite(Image* img, const TexturePath& tex) {
    return setSprite(img, std::pair(tex, TexturePath()));
}

bool GUIHelper::setTexture(Image* img, Texture* tex) {
    return show(img, tex, {});
}

bool GUIHelper::setSpriteWithVarient(Image* img, const TexturePath& tex, std::string_view varient) {
    return show(img, AssetLoader::LoadSpriteWithVarient(tex, varient, true), tex);
}

void GUIHelper::setNativeSizeWithScale(Image* img, bool inscribed, const Rect* holderRt) {
    if (!img || !img->picture) return;
    const Vector2 size(img->picture->width(), img->picture->height());
    // A side of 0 would leave no usable scale in the divisions below.
    if (size.x == 0 || size.y == 0) return;
    if (!holderRt && img->object()->parent()) holderRt = &Rect::of(*img->object()->parent());
    if (!holderRt) return;
    const Vector2 room = holderRt->size();
    const float x = room.x / size.x, y = room.y / size.y;
    // A picture of 200 x 100 in a room of 100 x 100 gives 0.5 and 1. Inscribed takes 0.5 and shows
    // 100 x 50; covering takes 1 and sticks out at the sides.
    const float scale = inscribed ? std::min(x, y) : std::max(x, y);
    img->setNativeSize();
    img->object()->setLocalScale({scale, scale, 1});
    if (inscribed) return;
    // Covering depends on the room, so the same call is kept in ScreenFit to be repeated. It
    // captures Refs instead of plain pointers, because image and holder may be gone by then.
    img->object()->need<ScreenFit>().fit = [img = Ref(img), holder = Ref(holderRt)] {
        setNativeSizeWithScale(img, false, holder);
    };
}

void GUIHelper::setGrayScale(Image* img, bool val) {
    // Switching it off removes whatever material the image had, not only the grey one.
    if (img) img->material = val ? Assets::find<Material>("Shaders/Material/Grayscale.mat") : nullptr;
}

// --- Colour and size ---

void GUIHelper::setAlpha(Graphic* graphic, float alpha) {
    if (graphic) graphic->color.a = alpha;
}
// Inactive graphics keep their alpha, since allInTree leaves them out unless told otherwise.
void GUIHelper::setAlphaRecursive(SceneObject* object, float alpha) {
    if (!object) return;
    for (Graphic* graphic : object->allInTree<Graphic>()) graphic->color.a = alpha;
}
void GUIHelper::setColorWithoutAlpha(Graphic* label, const Color& c) {
    if (label) label->color = {c.r, c.g, c.b, label->color.a};
}

// The parameters are taken by value because the coroutine outlives the call that starts it, and
// the graphics as Refs because some may be destroyed meanwhile.
static Routine fade(std::vector<Ref<Graphic>> graphics, float from, float to, float duration) {
    for (float elapsed = 0;; elapsed += FrameLoop::deltaTime()) {
        // Checked before the division, so a duration of 0 sets the final alpha at once. The last
        // step writes exactly "to", however far the frame overshot. From 0 to 1 over 2 seconds,
        // 0.5 seconds give 0.25.
        const bool over = elapsed >= duration;
        const float alpha = over ? to : from + (to - from) * elapsed / duration;
        for (const auto& graphic : graphics) GUIHelper::setAlpha(graphic, alpha);
        if (over) co_return;
        co_await nextFrame();
    }
}
static Running startFade(Component* comp, float from, float to, float duration) {
    if (!comp) return {};
    // The graphics are gathered once, at the start. Those added or activated later are not faded,
    // so show the object before fading it in.
    const auto shown = comp->object()->allInTree<Graphic>();
    return comp->startForLife(fade({shown.begin(), shown.end()}, from, to, duration));
}
// Starts from 0 whatever the present alpha is and ends at 1 for each graphic, so a
// half-transparent one ends opaque.
Running GUIHelper::FadeIn(Component* comp, float duration) {
    return startFade(comp, 0, 1, duration);
}
// The objects stay active at alpha 0; hiding them is left to the caller.
Running GUIHelper::FadeOut(Component* comp, float duration) {
    return startFade(comp, 1, 0, duration);
}

void GUIHelper::setSize(Rect* trans, float size_x, float size_y) {
    if (trans) trans->setSize({size_x, size_y});
}

void GUIHelper::setTextStretchableParent(Label* label, std::string txt, int32_t axis) {
    if (!label) return;
    // The text goes in first, because the preferred size measured below depends on it.
    label->setText(std::move(txt));
    SceneObject* parent = label->object()->parent();
    if (!parent) return;
    // Only the chosen side is replaced, by the text's preferred size plus a fixed margin; the
    // other keeps its present length.
    Vector2 size = Rect::of(*parent).size();
    if (axis == 0) {
        size.x = label->preferredWidth() + 40;
    } else {
        size.y = label->preferredHeight() + 20;
    }
    Rect::of(*parent).setSize(size);
    Layout::rebuildTree(*parent);
}

// Fixed columns win over fixed rows where both are set.
void GUIHelper::calcColRow(const GridLayout& grid, int32_t childnum, int32_t& col, int32_t& row) {
    if (grid.fixedColumns > 0) {
        col = grid.fixedColumns;
        row = childnum / col + 1;
    } else if (grid.fixedRows > 0) {
        row = grid.fixedRows;
        col = childnum / row + 1;
    } else {
        // With neither fixed, all children form one line along the start axis: 5 children give 1
        // column and 5 rows when vertical.
        const bool vertical = grid.startAxis == GridLayout::Axis::Vertical;
        col = vertical ? 1 : childnum;
        row = vertical ? childnum : 1;
    }
}

void GUIHelper::spanSize(GridLayout* grid, int32_t col, int32_t row) {
    if (!grid) return;
    // There is one gap fewer than cells: 3 cells of 100 with spacing 10 and margins of 5 on both
    // sides need 20 + 300 + 10 = 330.
    const auto length = [](float spacing, float cell, int32_t count, int32_t margins) {
        return spacing * static_cast<float>(count - 1) + cell * static_cast<float>(count) +
               static_cast<float>(margins);
    };
    const Padding& margin = grid->padding;
    setSize(&Rect::of(*grid->object()),
            length(grid->spacing.x, grid->cellSize.x, col, margin.left + margin.right),
            length(grid->spacing.y, grid->cellSize.y, row, margin.top + margin.bottom));
}

void GUIHelper::setValue(Slider* slider, float value) {
    if (!slider) return;
    if (slider->fill) slider->fill->object()->setActive(value != 0);
    slider->setValue(value);
}

// --- Buttons ---

template <class Action>
static void DoAddButtonHandler(SceneObject& object, ButtonHandler& handler, Action action,
                               const std::string& clicksound) {
    // An empty action is left out, so a button can have just a sound.
    if (action) handler.Add(std::move(action));
    if (clicksound.empty()) return;
    auto* sound = object.get<UISound>();
    // A UISound is shared only if it has no sound yet or the same one. A different sound gets a
    // component of its own, since changing the id would also change what the earlier handler
    // plays.
    if (!sound || (!sound->soundid.empty() && sound->soundid != clicksound)) sound = object.add<UISound>();
    sound->soundid = clicksound;
    sound->EventType = UISound::UIEventType::Click;
    handler.Add([sound = Ref(sound)] { sound->OnClick(); });
}

template <class Action>
static void addAction(Button* btn, Action action, const std::string& clicksound) {
    if (!btn) return Logger::Log("Btn is null");
    // An object has one ButtonHandler, which need finds again, so the actions of several calls
    // gather in it.
    auto& handler = btn->object()->need<ButtonHandler>();
    handler.listenTo(*btn);
    DoAddButtonHandler(*btn->object(), handler, std::move(action), clicksound);
}

void GUIHelper::AddButtonHandler(Button* btn, std::function<void()> action, const std::string& clicksound) {
    addAction(btn, std::move(action), clicksound);
}

Button* GUIHelper::AddButtonHandler(SceneObject* object, std::function<void()> action,
                                    const std::string& clicksound) {
    auto& btn = object->need<Button>();
    addAction(&btn, std::move(action), clicksound);
    return &btn;
}

// The action's type is kept through the templates, so that ButtonHandler gets it as one that takes
// the object.
void GUIHelper::AddButtonHandler2(Button* btn, std::function<void(SceneObject&)> action,
                                  const std::string& clicksound) {
    addAction(btn, std::move(action), clicksound);
}

void GUIHelper::AddLongButtonAndAddListener(SceneObject* object, std::function<void()> onTab,
                                            std::function<void()> onHold, std::function<void()> onRelease,
                                            const std::string& clicksound) {
    object->need<Button>();
    auto& handler = object->need<LongPressButton>();
    DoAddButtonHandler(*object, handler, std::move(onTab), clicksound);
    // These two are assigned, not added: a further call replaces them, while its onTab joins the
    // earlier ones.
    handler.onHold = std::move(onHold);
    handler.onRelease = std::move(onRelease);
}

void GUIHelper::RemoveAllListeners(Button* btn) {
    if (!btn) return;
    // Both lines belong together: between them the button has no live event, so nothing may be put
    // there that uses it or leaves the function.
    std::destroy_at(&btn->clicked); // an event forgets its handlers with its life
    std::construct_at(&btn->clicked);
}

// The Button itself is not switched off. Its ButtonHandler gets a checker that is false and
// carries the toast, and setEnable is the way back.
void GUIHelper::SetInteractable(SceneObject* object, bool val, ToastKey disabletoast) {
    auto& handler = object->need<ButtonHandler>();
    if (val) {
        handler.setEnable();
    } else {
        handler.setDisable(ButtonHandler::Checker(false, std::move(disabletoast)));
    }
}

// Despite the name setDisable, the click is not simply refused here: the checkers decide.
void GUIHelper::SetInteractable(SceneObject* object, ButtonHandler::Checkers checkers) {
    object->need<ButtonHandler>().setDisable(std::move(checkers));
}

// Sliders and text inputs have a flag of their own and need no ButtonHandler. For a plain bool
// these overloads are chosen before the template for components.
void GUIHelper::SetInteractable(Slider* slider, bool val) {
    if (slider) slider->interactable = val;
}
void GUIHelper::SetInteractable(TextInput* input, bool val) {
    if (input) input->interactable = val;
}

} // namespace game
