#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/ui/lists/SmartGrid.h"
#include "core/containers/Maybe.h"
#include "engine/animation/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

// The channel in which the character is. A field is there several times at once, and the list of its channels
// leads to another one. They count from 0 here, from 1 for players; -1 is none.
class ChannelWidget : public Component {
public:
    struct ChannelInfo {
        int32_t Number, UserCount;
    };
    using ChannelInfos = std::vector<ChannelInfo>;

    // --- Set by its template ---
    Ref<SceneObject> channelChange; // the list
    Ref<Button> channelOpen, channelClose;
    Ref<Label> channelNumber;
    Ref<SmartGrid> smartGrid;

    static std::string GetChannelText(int32_t num); // "CH.1"
    static int32_t GetChannelNumber(int32_t num) { return num + 1; }

    int32_t ChannelNumber() const { return m_currentChannelNumber; }
    void setChannelNumber(int32_t number); // closes the list

    // --- The list. It is asked for whenever the player opens it ---
    bool IsOpened() const { return channelChange && channelChange->activeSelf(); }
    void Show(bool on);
    void ToggleShow() { Show(!IsOpened()); }
    void Invalidate();
    void ClearChannelInfo();
    void EnableChannelOpenButton(bool on);
    void OnOpenChannelChange();
    void OnCloseChannelChange();
    void OnClickChannelItem(int32_t channelNumber); // he goes there
    static ChannelInfos ConvertChannelUserCountsToChannelInfos(const List<int32_t>& counts);

    // These two unfold and fold the widget, from its side. The callbacks may be none.
    void OpenTween(std::function<void()> callback);
    void CloseTween(std::function<void()> callback);

    void onCreate() override;
    void onStart() override;
    void onDisable() override { Tween::finishAll(this); }
    COMPONENT

private:
    void resize(float from, float to, float seconds, std::function<void()> callback);

    int32_t m_currentChannelNumber = -1;
    int32_t m_maxChannelNumber = -1; // how many there are, -1 before they are known
    Maybe<ChannelInfos> m_channelInfos;
    Vector2 m_initSize;
};

} // namespace game
