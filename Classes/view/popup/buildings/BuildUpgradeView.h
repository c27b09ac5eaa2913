#pragma once

#include "engine/input/TouchDelegate.h"
#include "view/popup/buildings/UpgradePanelView.h"

/** What the next level of a building of the city needs and brings, and its start. */
class BuildUpgradeView : public UpgradePanelView, public TouchDelegate
{
public:
    /** A building key and 0, or a building type and the slot that it is to stand on. */
    static BuildUpgradeView* create(int buildId, int pos);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnterTransitionDidFinish() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

protected:
    std::string instantStartKey() const override { return "showWarningInstantUp"; }
    void showLevels(const std::string& level, int next) override;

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
    void addFunctionTips();

    // What the next level brings
    void updateParasInfo();
    void showParameter(int row, const std::string& name, const std::string& now, const std::string& next);
    void showResource(int row, int type, const std::string& now, const std::string& next);
    void showWishes(const FunBuildInfo& building);
    void showDefence(const FunBuildInfo& building);
    void onShowNextUnlockItem();
    void showUnlocks(int type, const std::vector<std::string>& entry);

    Bound<CCLabelQJ> m_curLevel;
    Bound<Node> m_topNode;
    Parameter m_parameters[4];
    Bound<Node> m_iconList;
    Bound<CCLabelQJ> m_unlockLable;
    Bound<Node> m_arrowNode;
    Bound<Sprite> m_lArrow;
    Bound<Sprite> m_rArrow;
    Bound<CCLabelQJ> m_nextBuildInfoLabel;

    Bound<ScrollView> m_iconScroll;
    int m_iconCellWidth = 0;
    int m_iconTotalWidth = 0;
    int m_iconStartX = 0;
};
