#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "view/popup/buildings/BuildCost.h"

#include <string>
#include <vector>

class Button;
class CCLabelQJ;
class FunBuildInfo;
class Sprite;

/** A page of the panel that chooses a new building: one type with what it takes. */
class BuildCreateViewCell : public TableViewCell, public LayoutOwner
{
public:
    /** The building type as a boxed integer. */
    static BuildCreateViewCell* create(RefObject* type);
    void setData(RefObject* type);
    /** Prices and needs as the player stands now. */
    void updateInfo();

    int getBuildId() const { return m_buildId; }
    int getCDTime() const { return m_cost.m_upTime; }
    int getCostGold() const { return m_cost.m_instantGold; }
    /** What pays for the missing resources and items. */
    int getResGold() const { return m_cost.m_lackGold; }
    // What the player lacks
    int getlFood() const { return m_cost.m_lackFood; }
    int getlWood() const { return m_cost.m_lackWood; }
    int getlIron() const { return m_cost.m_lackIron; }
    int getlStone() const { return m_cost.m_lackStone; }
    int getQueueId() const { return m_cost.m_qid; }
    bool getBuildBtnEnable() const { return m_cost.m_canBuild; }
    bool getImeBuildBtnEnable() const { return m_cost.m_canBuild; }
    /** The first level, then the ids that it unlocks; empty when it unlocks nothing. */
    const std::vector<std::string>& getWillUnlockItems() const { return m_unlockKeys; }

    bool init() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;

private:
    void showPicture();
    void setConditionUI();
    void showCosts(const FunBuildInfo& building);
    void placeCosts();
    void onShowNextUnlockItem();
    void onGetResClick(RefObject* sender, unsigned event);

    Bound<CCLabelQJ> m_nameLabel;
    Bound<Sprite> m_buildIcon;
    Bound<CCLabelQJ> m_nextMsgLabel;
    Bound<CCLabelQJ> m_limitNumLab;
    Bound<CCLabelQJ> m_buildTimeLab;
    Bound<Node> m_infoList;
    Bound<CCLabelQJ> m_costLab;
    Bound<CCLabelQJ> m_woodLab;
    Bound<CCLabelQJ> m_foodLab;
    Bound<CCLabelQJ> m_ironLab;
    Bound<Sprite> m_icon1;
    Bound<Sprite> m_icon2;
    Bound<Sprite> m_icon3;
    Bound<CCLabelQJ> m_btnLab;
    Bound<Button> m_getBtn;
    Bound<Node> m_container;

    int m_buildId = 0;
    BuildCost m_cost;
    std::vector<int> m_lackTypes; // the resources that the player lacks
    std::vector<std::string> m_unlockKeys;
};
