#pragma once

#include <cstdint>
#include <string>

#include "client/battle/huds/HudBase.h"
#include "client/battle/presentation/pools/Pooled.h"
#include "core/assets/AssetPath.h"
#include "core/containers/Maybe.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

// What somebody in a battle says, over his head for a while: words, or pictures that follow each other.
class ChatBalloon : public HudBase<> {
public:
    Ref<Label> tmp_text;
    Ref<Image> bg, img;
    float showTime = 10;          // seconds
    Vector2 span{40, 15};         // around the words
    int32_t preferredHeight = 63; // of a line
    int32_t maxWidth = 200;

    // Hidden, from the pool. None without an interface.
    static PooledPart<ChatBalloon> create();

    void Show(const std::string& msg); // an empty text changes nothing
    void showEmoticon(const List<TexturePath>& frames, float timePerFrame, int32_t w, int32_t h);

    void Invalidate() override { setShouldShow(false); } // it was in the other language
    bool update(const BattleCamera& gameCamera) override;

    void onFrame() override;
    COMPONENT

private:
    void begin();
    void setImg(int32_t frame);

    double visibleStartTime_ = 0;
    float remainTime_ = 0;
    List<TexturePath> frames_; // none for words
    float timePerFrame_ = 0, frameElapsed_ = 0;
    int32_t curFrame_ = 0;
    Vector2 frameSize_;
};

} // namespace game
