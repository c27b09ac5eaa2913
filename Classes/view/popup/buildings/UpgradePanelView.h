#pragma once

#include "view/popup/buildings/BuildStartView.h"

class Button;
class CCLabelQJ;
class NineSprite;
class ScrollView;
class Sprite;

/**
 * The layout "Upgrade": what a building's next level takes, or a new building on a slot, and the two buttons
 * that begin it.
 */
class UpgradePanelView : public BuildStartView
{
public:
    /** The upgrade button, when the number is this building's key or type and the button can be pressed. */
    Node* getGuideNode(int id);
    Node* getGuideNode(const std::string& id) override;

    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    bool adjustPadScreen() override;

protected:
    MemberBindings bindPanel(RefObject* target, const char* name, Node* node);
    /** With the layout loaded. A new building has no levels: its name moves up by so much and stands alone.
     */
    void initPanel(float nameShift);
    void updateInfo(RefObject* object);
    virtual void showLevels(const std::string& level, int next) = 0;
    virtual void onCreateOrUpClick(RefObject* sender, unsigned event);
    virtual void onInstantClick(RefObject* sender, unsigned event);
    void showWarningInstantUp();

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
    Bound<CCLabelQJ> m_upBtnMsgLabel;
    Bound<NineSprite> m_buildBG;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<CCLabelQJ> m_lvLabel;
    Bound<CCLabelQJ> m_nextLabel;
    Bound<CCLabelQJ> m_nextLvLabel;
    Bound<CCLabelQJ> m_nextMsgLabel;
    Bound<Sprite> m_nextParamArrow;

private:
    void followBuilding(RefObject* object);

    Bound<ScrollView> m_scrollView;
    std::string m_uuid;  // empty for a new building
    int m_openCount = 0; // entries into the scene
};
