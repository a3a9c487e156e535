#pragma once

#include <vector>

#include "client/hud/control/areas/AreaItem.h"

namespace game {

// Areas of a field among which the player chooses before the hero goes to work by himself. The list and the
// choice stay until somebody asks for a new one.
class AreaWindow : public WidgetWindow, public SmartGrid::IDataProvider {
public:
    using Points = List<std::shared_ptr<NpcPointData>>;

    bool shouldBeReset = true; // the next Set begins anew: the hero is in another field, or has died

    Ref<SmartGrid> m_grid;
    Ref<Rect> m_container; // which the grid fills
    Ref<Button> m_btnClose, m_btnConfirm, m_btnSelectedAll, m_btnSelectedNone;

    void OnSelectedAll();
    void OnSelectedNone();
    bool OnSelect(const AreaItem& item); // gives whether it is ticked now
    void OnConfirm();

    bool shouldBeOnCloseBtnList() const override { return true; }
    bool closeOthers() const override { return false; }
    void onCreate() override;
    void DoInvalidate() override;
    int32_t count() const override { return static_cast<int32_t>(m_dispItemDatas.size()); }
    COMPONENT

protected:
    using Row = std::shared_ptr<NpcPointData>;

    // All points of the ticked rows. Several may make one row.
    Points GetSelected() const;
    void list(const std::string& fieldId, std::initializer_list<NpcType> types);
    void open(bool reset);
    void tick(const std::function<bool(const NpcPointData& row)>& isTicked);
    const std::string& fieldId() const { return fieldId_; }
    void setRow(AreaItem& item, int32_t idx);

    virtual bool mayTick(const NpcPointData&) const { return true; } // with all others
    // Those that cannot be ticked beside it are no longer.
    virtual bool untickOthers(const NpcPointData&) { return false; }
    virtual void confirm(Points chosen) = 0;

    std::vector<Row> m_dispItemDatas, m_selectedDatas; // the rows, and each that is ticked; null for others

private:
    void refreshConfirm();

    std::string fieldId_;
    std::vector<Row> m_npcPointDatas;
};

} // namespace game
