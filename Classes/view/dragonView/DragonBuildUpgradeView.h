#pragma once

#include "Ext/Bindings.h"
#include "view/popup/ArcPopupBaseView.h"
#include "view/popup/buildings/BuildCost.h"

class Button;
class CCLabelQJ;
class FunBuildInfo;
class NineSprite;
class ScrollView;
class Sprite;

/** What a building of the valley needs for its next level. With a slot, a type that is to be built there. */
class DragonBuildUpgradeView : public ArcPopupBaseView, public LayoutOwner
{
public:
    static DragonBuildUpgradeView* create(int buildKey, int slot);
    /** The upgrade button, when the number is this building's key or type and the button can be pressed. */
    Node* getGuideNode(int id);
    Node* getGuideNode(const std::string& id) override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;

private:
    using ArcPopupBaseView::init;
    virtual bool init(int buildId, int pos);
    bool isNew() const { return m_pos > 0; }
    /** As it stands, or as the table has it. */
    FunBuildInfo findBuilding() const;
    void updateInfo(RefObject* object);
    void updateLevel(const FunBuildInfo& building);

    void onCreateOrUpClick(RefObject* sender, unsigned event);
    void onInstantClick(RefObject* sender, unsigned event);
    /** Asks first when the upgrade ends the beginner's protection. */
    void askShield(Handler<> goOn);
    /** Whether a hired builder can be kept for long enough. */
    bool offerRent();
    void showWarningInstantUp();
    void onOkInstantUp();
    void onOkUp();
    void onLastUp();
    void onYesRent();
    bool send(int gold, bool buysMaterials);

    Bound<Node> m_mainNode;
    Bound<Button> m_upBtn;
    Bound<Button> m_instantBtn;
    Bound<Node> m_infoList;
    Bound<Node> m_btnNode;
    Bound<Node> m_inBtnNode;
    Bound<CCLabelQJ> m_demandLabel;
    Bound<CCLabelQJ> m_timeLabel;
    Bound<CCLabelQJ> m_btnMsgLabel;
    Bound<CCLabelQJ> m_inBtnGoldNum;
    Bound<NineSprite> m_buildBG;
    Bound<CCLabelQJ> m_lvLabel;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<CCLabelQJ> m_nextLabel;
    Bound<CCLabelQJ> m_nextLvLabel;
    Bound<CCLabelQJ> m_nextMsgLabel;
    Bound<CCLabelQJ> m_upBtnMsgLabel;
    Bound<Sprite> m_nextParamArrow;
    Bound<Node> m_paraNodes[4];
    Bound<ScrollView> m_scrollView;

    int m_buildId = 0; // a building key, of a new building its type
    int m_pos = 0;     // the slot of a new building
    BuildCost m_cost;
    int m_rentTime = 0;  // seconds
    int m_openCount = 0; // entries into the scene
};
