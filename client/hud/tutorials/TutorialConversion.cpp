// Turns tutorials that a template lays out into data, which looks and counts its steps the same.
#include <algorithm>

#include "client/assets/text/LabelLocalFormat.h"
#include "client/hud/tutorials/TutorialAuthoring.h"
#include "client/hud/tutorials/TutorialMainWindow.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"
#include "data/framework/Data.h"
#include "data/loading/ILoader.h"
#include "data/tutorials/TutorialTextureTable.h"
#include "engine/device/Application.h"

namespace game {
namespace {

using namespace TutorialAuthoring;

// The place of its pivot, measured from the middle of its parent.
Vector2 GetPositionCenterAnchor(const Rect& rect) {
    // Takes off how far anchorMin lies from the parent's middle: in a parent 200 wide, an
    // anchorMin.x of 0 and a local x of 30 give 30 + 100 = 130. Without a Rect above, the local
    // position stays as it is.
    const SceneObject* const parent = rect.object()->parent();
    const Rect* const above = parent ? parent->get<Rect>() : nullptr;
    const Vector2 room = above ? above->size() : Vector2();
    return Vector2(rect.object()->localPosition()) - room * (rect.anchorMin - Vector2(0.5f, 0.5f));
}

// The kind of its picture, None for a hidden object.
TutorialTextureType textureOf(const SceneObject& object) {
    const auto* const image = object.getInTree<Image>(true);
    // Goes by the object's own flag, so one under a hidden parent still gives its picture.
    if (!object.activeSelf() || !image) return TutorialTextureType::None;
    return TutorialTextureTable::GetId(image->picture ? image->picture->name() : "");
}

// -1, 0 or 1: at which side of the pointer the text is, unless they lie over each other.
int sideOf(float pointerSize, float boxSize, float away) {
    // Half of both sizes is the distance at which the edges touch: a pointer of 100 and a box of
    // 60 give 0 at a distance of 70 and 1 at 80 or more. The sum may be negative, since readText
    // passes a negative box size for a box around the pointer.
    if (std::abs((pointerSize + boxSize) / 2) > std::abs(away)) return 0;
    return away > 0 ? 1 : -1;
}

// Converts the pages of one tutorial. The counters run on from page to page, so the pages have to
// come in their order, and another tutorial needs a new object.
class PageConversion {
public:
    TutorialPageData convert(SceneObject& page, bool disabled) {
        TutorialPageData data;
        tryParse(replaceAll(page.name, "Page", ""), data.pageIdx);
        data.disabled = disabled;
        const SceneObject* const bg = page.child("bg");
        const auto* const shade = bg ? bg->get<Image>() : nullptr;
        data.useBg = bg && bg->activeSelf() && shade && shade->color.a > 0;

        auto* const label = page.getInTree<LabelLocalFormat>(true);
        // The label leads to everything else: its parent is the text box, and the pointer is the
        // first ScaleTween below the parent of that box. Without a label there is neither, and the
        // page keeps only its magnet, background and arrow.
        SceneObject* const box = label ? label->object()->parent() : nullptr;
        auto* const pointer = box && box->parent() ? box->parent()->getInTree<ScaleTween>(true) : nullptr;
        const auto* const magnet = page.getInTree<TutorialInfoMagnet>(true);
        readMagnet(page, magnet, pointer, data.magnet);
        if (pointer) {
            readPointer(*pointer, magnet, data.pointInfo);
            readText(*label, Rect::of(*box), Rect::of(*pointer->object()), data.textBoxInfo);
        }
        readArrow(page, magnet, data.arrowInfo);
        return data;
    }

private:
    void readMagnet(SceneObject& page, const TutorialInfoMagnet* magnet, const ScaleTween* pointer,
                    TutorialMagnetInfo& data) {
        // The index tells three cases apart: above 0 is the number of a moving target, 0 means a
        // target found by the tag, and -1 a fixed place without a magnet. Only moving targets
        // count, so moving, tagged, moving gives 1, 0, 2.
        if (magnet) {
            data.nameTag = magnet->nameTag;
            data.dynamicTransformIdx = magnet->fluidTransform ? target_++ : 0;
            return;
        }
        data.dynamicTransformIdx = -1;
        SceneObject* const link = page.find("link");
        Vector2 place = link ? GetPositionCenterAnchor(Rect::of(*link)) : Vector2();
        // ResetPage puts the point at zero within the link, so the link has to carry both
        // distances: 100 and 20 become 120.
        if (pointer) place += GetPositionCenterAnchor(Rect::of(*pointer->object()));
        data.linkPosX_noMagnet = place.x;
        data.linkPosY_noMagnet = place.y;
    }

    static void readText(const LabelLocalFormat& label, const Rect& box, const Rect& pointer,
                         TutorialTextBoxInfo& data) {
        data.localString_Category = label.category;
        data.localString_Key = label.stringkey;
        data.textBoxTexture = textureOf(*box.object());
        const Vector2 size = pointer.size(), boxSize = box.size();
        const Vector2 away =
            Vector2(box.object()->localPosition()) - Vector2(pointer.object()->localPosition());
        // Inside means that the pointer's place lies within half the box's size on both axes. The
        // box size then turns negative, just as awayFromPoint subtracts it when the page is shown.
        data.insidePoint = std::abs(away.x) <= boxSize.x / 2 && std::abs(away.y) <= boxSize.y / 2;
        const Vector2 width = boxSize * (data.insidePoint ? -1.0f : 1.0f);
        const int x = sideOf(size.x, width.x, away.x), y = sideOf(size.y, width.y, away.y);
        // Sides of -1, 0 and 1 become 0, 1 and 2 across. Upright the order is reversed, so a box
        // with the greater y gets 0.
        data.horizontalPos = static_cast<TutorialHorizontalPositionType>(1 + x);
        data.verticalPos = static_cast<TutorialVerticalPositionType>(1 - y);
        const Vector2 side(static_cast<float>(x), static_cast<float>(y));
        // Keeps only what awayFromPoint will not add by itself. A box of 60 that stands 95 to the
        // right of a pointer of 100 leaves 95 - (100 + 60) / 2 = 15. On an axis where they
        // overlap, the side is 0 and the whole distance is kept.
        const Vector2 offset =
            GetPositionCenterAnchor(box) - GetPositionCenterAnchor(pointer) - (size + width) * side * 0.5f;
        data.textBoxWidth = boxSize.x;
        data.textBoxPosX = withTwoPlaces(offset.x);
        data.textBoxPosY = withTwoPlaces(offset.y);
    }

    void readPointer(const ScaleTween& pointer, const TutorialInfoMagnet* magnet, TutorialPointInfo& data) {
        const SceneObject& object = *pointer.object();
        data.useCover = magnet && magnet->cover;
        if (const auto* const cover = object.get<TutorialInfoCover>()) {
            data.coverInfo.correctionX = cover->correctionX;
            data.coverInfo.correctionY = cover->correctionY;
        }
        data.pointTexture = textureOf(object);
        const auto* const linker = object.get<TutorialActionLinker>();
        // Numbers only the pages that have a linker: tap, no tap, tap gives 1, 0, 2. The 0 matters
        // later, as refreshShowPage waits for a tap only above it.
        data.actionLinkerIdx = linker ? step_++ : 0;
        data.longPress = linker && linker->longPress;
        data.useScaleTween = pointer.enabled();
        data.scaleTween_s = pointer.s;
        data.scaleTween_e = pointer.e;
        const Vector2 size = object.get<Rect>() ? object.get<Rect>()->size() : Vector2();
        data.imageWidth = size.x;
        data.imageHeight = size.y;
    }

    static void readArrow(SceneObject& page, const TutorialInfoMagnet* magnet, TutorialArrowInfo& data) {
        SceneObject* line = magnet ? magnet->object()->child("line") : nullptr;
        if (!line) line = page.find("line");
        data.arrowTexture = line ? textureOf(*line) : TutorialTextureType::None;
        // The rest of the arrow data keeps its defaults.
        if (!line) return;
        const auto* const tween = line->get<PositionTween>();
        data.usePositionTween = tween && tween->enabled() && line->activeSelf();
        data.fowardRight = data.usePositionTween && tween->s.x < tween->e.x;
        data.flipArrow = line->localScale().x < 0;
        const float angle = signedAngle(line->localRotation().eulerAngles().z);
        // The sign is turned for a mirrored arrow, and RefreshArrow turns it back: 330 degrees
        // become -30 and are stored as 30.
        data.arrowAngle = data.flipArrow ? -angle : angle;
    }

    int32_t step_ = 1, target_ = 1; // as the game counts them
};

template <class List, class T>
bool isIn(const List& list, const T* object) {
    return std::ranges::any_of(list, [=](const auto& each) { return each == object; });
}

// Puts the data into the table and writes its file.
void save(std::unique_ptr<TutorialInfoData> data) {
    auto* const table = dynamic_cast<TutorialInfoTable*>(Data::GetTable(typeid(TutorialInfoTable)));
    if (!table) return;
    const std::string path = format("TutorialInfoTable/{0}", data->Id);
    const Data::ILoader* loader = Data::GetLoader(path);
    // Both ways to a loader need the data, so they come before the move below.
    if (!loader) loader = Data::GetLoaderByData(*data);
    table->Remove(data->Id);
    table->Add(std::move(data));
    // An empty result counts as a failure. The table in memory has the new data by then, whether
    // the file was written or not.
    if (!loader || loader->saveRawData(*table, loader->name()).empty())
        Logger::Error("Save Failed : " + path);
}

} // namespace

void TutorialInfoElement::ConvertToData() const {
    if (!Application::isDevelopment) return;
    auto data = std::make_unique<TutorialInfoData>();
    data->Id = curType;
    data->actionType = actionType;
    data->isOverlay = isOverlay;
    const auto* const window = object()->getInParents<TutorialMainWindow>();
    data->disabled = !window || !isIn(window->elementList, this);
    PageConversion conversion;
    // Goes through all children instead of infoList, so pages that were taken out of the list are
    // kept as disabled ones. They take step and target numbers as well.
    for (SceneObject* const page : object()->children()) {
        data->pages.push_back(conversion.convert(*page, !isIn(infoList, page)));
    }
    save(std::move(data));
}

} // namespace game
