/*
 * Declares the popup for the prayers and the table row that holds two of them. The popup reacts to
 * notices: one handler asks for data, one redraws the list and one plays a reward. The members at
 * its end carry a reward from the handler to the animation methods.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableView.h"
#include "view/popup/PopupBaseView.h"

class BitmapLabel;
class CCLabelQJ;
class CCLabelQJBMFont;
class ListView;

/** The wishing well: prayers for resources, a few of them free each day. */
class SacrificePopUpView : public PopupBaseView, public LayoutOwner
{
public:
    static SacrificePopUpView* create();
    bool init() override;

    HudModes hudModes() const override
    {
        return {.opened = HudModes::sacrifice, .back = HudModes::sacrifice};
    }
    bool paysAtOnce() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onExit() override;

private:
    // The parameter lets it serve as a handler for the new day; init calls it without one.
    void getData(RefObject* unused = nullptr);
    // Run by notices, and with nullptr by refreashData after a reward.
    void refresh(RefObject* unused);
    void onTipBtnClick(RefObject* sender, unsigned event);

    // The line that tells of the free prayers
    void showTip();
    void showNextTip();
    void fadeTip();

    // The reward of a prayer
    void refreashData(RefObject* gain);
    void addRewardPoolAnim();
    void addDropAnim();
    void flyAmount();
    void showMultiplier();
    void shareLuck() const;
    void GetNumAnimEnd();

    Bound<Node> m_infoList;
    Bound<CCLabelQJ> m_desText;
    Bound<BitmapLabel> m_getNumText;
    Bound<Node> m_getNumNode;
    Bound<Node> m_dropNode;
    Bound<Node> m_hintNode;
    Bound<Node> m_middleRewardNode;
    Bound<Node> m_totalNode;
    Bound<Node> m_battlePicNode;
    Bound<Node> m_leftNode1;
    Bound<Node> m_leftNode2;
    Bound<Node> m_rightNode1;
    Bound<Node> m_rightNode2;
    Bound<Node> m_middleNode;

    int m_rowCount = 0; // none before the server has told how the prayers stand
    CCSafeObject<ListView> m_tableView;
    // Null when the last reward had no multiplier, so it is tested before use.
    CCSafeObject<CCLabelQJBMFont> m_hintLabel;
    // The multiplier of the last reward; 1 or less shows none.
    int m_hint = 0;
    // The amount before the multiplier.
    int m_num = 0;
    // -1 until the first reward arrives.
    int m_resource = -1;
    // Kept per view, so a popup opened anew may show the tip again.
    bool m_showFirstTip = true;
};

/** Two resources. */
class SacrificeCell : public TableViewCell
{
public:
    static SacrificeCell* create(int row);
    // Replaces whatever the row held before, so a cell can be given another row.
    void setData(int row);

private:
    using TableViewCell::init;
    bool init(int row);

    CCSafeObject<Node> m_node;
};
