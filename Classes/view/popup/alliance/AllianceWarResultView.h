/*
 * Declares the popup that lists the alliance's battles and the cell that draws one of them. The
 * view keeps the entries and the paging state, while the cell is handed a pointer to one entry and
 * turns it into texts, colours and a picture.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <vector>

class AllianceFightInfo;
class CCLabelQJ;
class ListView;
class ValueDict;

/** The alliance's battles, the latest first. Pulling it up past its end brings more. */
class AllianceWarResultView : public PopupBaseView, public LayoutOwner
{
public:
    static AllianceWarResultView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init() override;
    void fitToWindow();
    void callMore();
    void getServerData(ValueDict* params);

    /* Row i shows element i. New pages go to the end, so earlier rows keep their places. */
    std::vector<CCSafeObject<AllianceFightInfo>> m_bulletins;
    CCSafeObject<ListView> m_tableView;
    /* Set while a page is on its way; callMore returns at once then. */
    bool m_isLoading = false;

    Bound<Node> m_infoList;
    Bound<Node> m_viewBg;
    Bound<CCLabelQJ> m_typeTxt;
    Bound<CCLabelQJ> m_attTxt;
    Bound<CCLabelQJ> m_desTxt;
    Bound<CCLabelQJ> m_timeTxt;
    Bound<CCLabelQJ> m_tip;
    Bound<Node> m_topBarNode;
};

/** Who fought whom, who won, and how long ago. */
class AllianceWarResultCell : public TableViewCell, public LayoutOwner
{
public:
    static AllianceWarResultCell* create(AllianceFightInfo* info);
    void setData(AllianceFightInfo* info);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(AllianceFightInfo* info);
    /* isWon is the own alliance's result, not the attacker's. */
    void showOutcome(const AllianceFightInfo& info, bool isWon);
    void showKind(const AllianceFightInfo& info, bool isWon);

    /* The attacker's result; m_resultTxt2 is the defender's. */
    Bound<CCLabelQJ> m_resultTxt1;
    Bound<CCLabelQJ> m_resultTxt2;
    Bound<CCLabelQJ> m_attTxt;
    Bound<CCLabelQJ> m_defTxt;
    Bound<CCLabelQJ> m_timeTxt;
    Bound<Node> m_iconNode;
    Bound<Node> m_lostNode;
    Bound<Node> m_winNode;
};
