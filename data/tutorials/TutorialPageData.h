#pragma once

#include <cstdint>

#include "core/assets/AssetPath.h"
#include "core/containers/Maybe.h"
#include "core/generic/Enum.h"
#include "core/json/JsonMembers.h"
#include "data/tutorials/TutorialTextureType.h"

namespace game {

class ISynchronizer;

GAME_ENUM(TutorialHorizontalPositionType, Left, Center, Right)
GAME_ENUM(TutorialVerticalPositionType, Top, Middle, Bottom)

// The object of the screen that a page clings to, and its place when there is none.
class TutorialMagnetInfo {
public:
    Text nameTag{""};
    int32_t dynamicTransformIdx = 0;
    float linkPosX_noMagnet = 0;
    float linkPosY_noMagnet = 0;
    JSON_MEMBERS(nameTag, dynamicTransformIdx, linkPosX_noMagnet, linkPosY_noMagnet)

    void sync(ISynchronizer& s);
};

class TutorialTextBoxInfo {
public:
    Text localString_Category{""}; // of the text that it shows
    Text localString_Key{""};
    TutorialTextureType textBoxTexture = TutorialTextureType::TextBox_Default;
    TexturePath customTextBoxTexture; // for TutorialTextureType::Custom
    TutorialHorizontalPositionType horizontalPos = TutorialHorizontalPositionType::Left;
    TutorialVerticalPositionType verticalPos = TutorialVerticalPositionType::Top;
    bool insidePoint = false;
    float textBoxWidth = 310;
    float textBoxPosX = 0;
    float textBoxPosY = 0;
    JSON_MEMBERS(localString_Category, localString_Key, textBoxTexture, customTextBoxTexture, horizontalPos,
                 verticalPos, insidePoint, textBoxWidth, textBoxPosX, textBoxPosY)

    void sync(ISynchronizer& s);
};

// How far the cover around a point is moved.
class TutorialPageCoverInfo {
public:
    float correctionX = 0;
    float correctionY = 0;
    JSON_MEMBERS(correctionX, correctionY)

    void sync(ISynchronizer& s);
};

// The place that a page draws attention to.
class TutorialPointInfo {
public:
    bool useCover = false; // over all else
    TutorialPageCoverInfo coverInfo;
    TutorialTextureType pointTexture = TutorialTextureType::Point_Default;
    TexturePath customPointTexture; // for TutorialTextureType::Custom
    int32_t actionLinkerIdx = 0;
    bool longPress = false;
    bool useScaleTween = false; // it grows and shrinks between these
    float scaleTween_s = 0.6f;
    float scaleTween_e = 1.2f;
    float imageWidth = 70;
    float imageHeight = 70;
    JSON_MEMBERS(useCover, coverInfo, pointTexture, customPointTexture, actionLinkerIdx, longPress,
                 useScaleTween, scaleTween_s, scaleTween_e, imageWidth, imageHeight)

    void sync(ISynchronizer& s);
};

class TutorialArrowInfo {
public:
    TutorialTextureType arrowTexture = TutorialTextureType::Arrow_Default;
    TexturePath customArrowTexture; // for TutorialTextureType::Custom
    bool usePositionTween = false;
    bool fowardRight = false;
    bool flipArrow = false;
    float arrowAngle = 25; // degrees
    JSON_MEMBERS(arrowTexture, customArrowTexture, usePositionTween, fowardRight, flipArrow, arrowAngle)

    void sync(ISynchronizer& s);
};

// What a tutorial shows at a time: a text box and an arrow at a point of the screen.
class TutorialPageData {
public:
    int32_t pageIdx = 0;
    bool disabled = false;
    bool useBg = false;
    TutorialMagnetInfo magnet;
    TutorialTextBoxInfo textBoxInfo;
    TutorialPointInfo pointInfo;
    TutorialArrowInfo arrowInfo;
    JSON_MEMBERS(pageIdx, disabled, useBg, magnet, textBoxInfo, pointInfo, arrowInfo)

    void sync(ISynchronizer& s);
};

} // namespace game
