#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/TapBeside.h"

#include <string>

class Button;
class CCLabelQJ;
class ValueDict;
class WorldCityInfo;

/** What a turret, a warehouse or a super mine is good for, and a way to the alliance that owns it. */
class TerritoryTowerTipsView : public PopupBaseView, public LayoutOwner, public TapBeside
{
public:
    static TerritoryTowerTipsView* create(const WorldCityInfo& tile, bool inSelfServer);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onExit() override;

private:
    bool init(const WorldCityInfo& tile, bool inSelfServer);
    void onWithdrawBtnClick(RefObject* sender, unsigned event);
    void showAllianceInfo(ValueDict* params);
    void onTipBtnClick(RefObject* sender, unsigned event);

    int m_mainIndex = 0;
    std::string m_allianceName;

    Bound<Node> m_buildBG;
    Bound<Node> m_node1; // in the player's kingdom
    Bound<Node> m_node2; // in another
    Bound<Button> m_withdrawBtn;
    Bound<CCLabelQJ> m_TipLabel1;
    Bound<CCLabelQJ> m_TipLabel2;
    Bound<CCLabelQJ> m_withdrawLabel;
    Bound<CCLabelQJ> m_TitleLabel1;
    Bound<CCLabelQJ> m_TitleLabel2;
    Bound<Button> m_tipBtn1;
    Bound<Button> m_tipBtn2;
};
