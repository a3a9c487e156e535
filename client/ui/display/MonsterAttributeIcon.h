#pragma once

#include <cstdint>
#include <vector>

#include "core/assets/AssetPath.h"
#include "engine/ui/Graphic.h"

namespace game {

class ChrData;
class RaceType;

// What a character or monster is and does, as a row of small icons: see MonsterAttibuteUtil.
class MonsterAttributeIcon : public Component {
public:
    // The place of one icon, in a group that puts them in lines.
    class Attribute : public Component {
    public:
        Ref<Image> icon, seperator; // which follows it; each may be absent

        void Set(const TexturePath& imgpath, bool noseperator);
        void alignToPicture(); // as wide as its picture wants to be at that height
        void Disable() { object()->setActive(false); }

        void onCreate() override;
        COMPONENT

    private:
        float initWidth_ = 0, iconWidth_ = 0; // while it is not aligned
        bool isAligned_ = false;
    };

    Ref<Attribute> sampleAttribute; // the others are copies of it
    uint32_t lineMaxIconCount = 9;  // nothing follows the last icon of the first line

    void Set(const RaceType& racetype); // one without a row changes nothing
    void Set(const ChrData& chrdata);
    void Clear();

    void onCreate() override { sampleAttribute->Disable(); }
    COMPONENT

private:
    std::vector<Ref<Attribute>> attributeList_; // they stay for the next one
};

} // namespace game
