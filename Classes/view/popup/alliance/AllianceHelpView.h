#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "model/AllianceHelp.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/WaitSign.h"

#include <vector>

class Button;
class CCLabelQJ;
class CCLabelQJTTF;
class ListView;
class NineSprite;
class ValueArray;

/** A request, with a button for who can answer it. */
class AllianceHelpViewCell : public TableViewCell, public LayoutOwner
{
public:
    /** A notice with the id of the request that the player has answered. */
    static constexpr const char* helped = "msg_update_alliance_help_data";

    static AllianceHelpViewCell* create();
    bool init() override;
    void bind(const AllianceHelp& help);
    const AllianceHelp& getAllianceHelp() const { return m_help; }

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    std::string description() const;
    void onHelpClick(RefObject* sender, unsigned event);

    AllianceHelp m_help;
    Bound<Node> m_bgNode, m_iconPlaceHolder, m_picNode;
    Bound<CCLabelQJTTF> m_nameLabel;
    Bound<CCLabelQJ> m_descTxt, m_progressTxt;
    Bound<Button> m_helpBtn;
    Bound<NineSprite> m_progress;
};

/** The help that members ask for. Without an alliance, the way to one. */
class AllianceHelpView : public PopupBaseView, public LayoutOwner
{
public:
    static AllianceHelpView* create();
    ~AllianceHelpView() override;
    bool init() override;

    // What the server tells
    void updateData(RefObject* result);
    void addOneHelp(RefObject* request);
    void updateStaminaHelp(RefObject* params);
    void updateHelpData(RefObject* params);
    void removeOneHelp(RefObject* helpId);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;

private:
    void fitToWindow();
    void askForStaminaRequests();
    void onListLost(RefObject* result);
    void stopLoading(RefObject* result);
    /** The player's own go first: those that he can answer stand together below them. */
    void add(const AllianceHelp& help);
    int countUnanswered() const;
    void refresh(bool canHelpAll);
    void onClickHellpAll(RefObject* sender, unsigned event);
    void onHelpBtnClick(RefObject* sender, unsigned event);
    void openJoinAlliance(RefObject* sender, unsigned event);

    std::vector<AllianceHelp> m_helps;
    CCSafeObject<ListView> m_table;
    WaitSign m_loading;
    Bound<NineSprite> m_background;
    Bound<Node> m_topNode, m_container, m_infoList, m_buttonNode, m_noAllianeNode, m_bgNode;
    Bound<CCLabelQJ> m_titleTxt, m_tipTxt, m_noAllianceTip;
    Bound<Button> m_helpAll, m_btnJoin;
};
