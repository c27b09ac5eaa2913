#pragma once

#include "view/popup/buildings/BuildStartView.h"

class Button;
class CCLabelQJ;
class NineSprite;
class ScrollView;
class Sprite;

/** What the next level of a building needs and brings, and its start. Also for a new building on a slot. */
class BuildUpgradeView : public BuildStartView
{
public:
    /** A building key and 0, or a building type and the slot that it is to stand on. */
    static BuildUpgradeView* create(int buildId, int pos);
    /** The upgrade button, when the number is this building's key or type and the button can be pressed. */
    Node* getGuideNode(int id);
    Node* getGuideNode(const std::string& id) override;

    bool adjustPadScreen() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onEnterTransitionDidFinish() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

protected:
    std::string instantStartKey() const override { return "showWarningInstantUp"; }

private:
    /** A figure of the building now and after the upgrade. */
    struct Parameter
    {
        Bound<Node> node;
        Bound<CCLabelQJ> name;
        Bound<CCLabelQJ> name2;
        Bound<CCLabelQJ> now;
        Bound<CCLabelQJ> next;
    };

    using ArcPopupBaseView::init;
    virtual bool init(int buildId, int pos);
    void updateInfo(RefObject* object);
    void updateLevel(const FunBuildInfo& building);
    void addFunctionTips();
    void onCreateOrUpClick(RefObject* sender, unsigned event);
    void onInstantClick(RefObject* sender, unsigned event);

    // What the next level brings
    void updateParasInfo();
    void showParameter(int row, const std::string& name, const std::string& now, const std::string& next);
    void showResource(int row, int type, const std::string& now, const std::string& next);
    void showWishes(const FunBuildInfo& building);
    void showDefence(const FunBuildInfo& building);
    void onShowNextUnlockItem();
    void showUnlocks(int type, const std::vector<std::string>& entry);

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
    Bound<CCLabelQJ> m_curLevel;
    Bound<CCLabelQJ> m_nextLabel;
    Bound<CCLabelQJ> m_nextLvLabel;
    Bound<CCLabelQJ> m_nextMsgLabel;
    Bound<Node> m_topNode;
    Parameter m_parameters[4];
    Bound<Node> m_iconList;
    Bound<CCLabelQJ> m_unlockLable;
    Bound<Node> m_arrowNode;
    Bound<Sprite> m_lArrow;
    Bound<Sprite> m_rArrow;
    Bound<Sprite> m_nextParamArrow;
    Bound<CCLabelQJ> m_nextBuildInfoLabel;

    int m_openCount = 0; // entries into the scene
    Bound<ScrollView> m_scrollView;
    Bound<ScrollView> m_iconScroll;
    int m_iconCellWidth = 0;
    int m_iconTotalWidth = 0;
    int m_iconStartX = 0;
};
