#pragma once

#include <cstdint>
#include <vector>

#include "engine/objects/SceneObject.h"

namespace game {

// Shows one picture after the other, all for the same time, from the first one on. Without pictures it does
// nothing.
class UI_ImageAnimation : public Component {
public:
    bool loop = true;
    bool reverse = false; // from the first to the last, and on backwards
    float playTime = 1;   // seconds for all
    bool playNow = false;
    float curRemainTime = 0; // seconds of the present one
    int32_t curFrame = 0;

    void onEnable() override;
    void onFrame() override;

protected:
    virtual int32_t count() const = 0;
    virtual void show(int32_t frame) = 0;

private:
    void advance();
};

// Each picture is an object.
class UI_ImageObjectAnimation : public UI_ImageAnimation {
public:
    std::vector<Ref<SceneObject>> apList;
    COMPONENT

protected:
    int32_t count() const override { return static_cast<int32_t>(apList.size()); }
    void show(int32_t frame) override;
};

// Each is a part of the texture of its object's RawImage, from the upper left one on.
class UI_ImageTileAnimation : public UI_ImageAnimation {
public:
    int32_t lineCount = 3;
    int32_t rowCount = 3; // in each line
    int32_t totalCount = 9;
    COMPONENT

protected:
    int32_t count() const override { return lineCount > 0 && rowCount > 0 ? totalCount : 0; }
    void show(int32_t frame) override;
};

} // namespace game
