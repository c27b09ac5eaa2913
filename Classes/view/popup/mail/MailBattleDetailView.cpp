/*
 * Shows the armies of a battle report as a list of rows in a popup. init loads the layout, lets
 * generateData turn the mail into m_rows, and then builds a ListView whose callbacks read those
 * rows by index. The rows follow the battle's sides: attackers first, then defenders, each with
 * their helpers. A tap outside the list closes the popup.
 */
#include "view/popup/mail/MailBattleDetailView.h"

#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "engine/director/Director.h"
#include "model/GlobalData.h"
#include "view/popup/mail/BattleDetailCells.h"
#include "view/shapes/ListView.h"
#include "view/shapes/Sheets.h"

MailBattleDetailView* MailBattleDetailView::create(MailInfo* mail)
{
    return createWith<MailBattleDetailView>(&MailBattleDetailView::init, mail);
}

// Defined here because the header only declares BattleDetailRow, and destroying the vector of rows
// needs the complete type.
MailBattleDetailView::~MailBattleDetailView() = default;

bool MailBattleDetailView::init(MailInfo* mail)
{
    // A missing mail ends init before anything is loaded, as generateData reads the mail without
    // further checks.
    if (!mail)
        return false;
    PopupBaseView::init();
    m_mail = mail;
    setIsHDPanel(true);
    CCBLoadFile("MailBattleDetailView", this, this);
    const Size window = Director::shared()->getWinSize();
    setContentSize(window);
    useSheets(this, {105, 8, 204});
    m_upTitle->setString(localText("114114"));
    // The layout's close button is not shown; the touch callback below closes the popup instead.
    m_btnClose->setVisible(false);
    m_subNode->setPositionY(window.height / 2);
    setModelLayerTouchCallback(
        [this](Touch* touch)
        {
            if (!isTouchInside(m_infoContainer, touch))
                closeSelf();
        });

    // The rows must exist before reloadData asks for their number, heights and cells.
    generateData();
    m_list = ListView::in(
        m_infoContainer, Size(610, 500), [this] { return m_rows.size(); },
        [this](int row) { return m_list->cell<MailPlayerCell>(m_rows[row]); });
    // Heights differ from row to row, so they are set before reloadData lays the list out.
    m_list->setCellSizes([this](int row) { return Size(610, m_rows[row].height()); });
    m_list->setPositionX(-6);
    m_list->reloadData();
    return true;
}

bool MailBattleDetailView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_infoContainer, m_upTitle, m_btnClose, m_subNode);
}

ControlHandler MailBattleDetailView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name).does("btnClose", &MailBattleDetailView::btnClose);
}

void MailBattleDetailView::generateData()
{
    const bool seesGenerals = player().gmFlag == 1;
    // Leaves out the generals' kills for players without the flag by passing null for the list.
    const auto killsOf = [=](const ValueArray* kills) { return seesGenerals ? kills : nullptr; };
    // A mail may lack the record of a user; the row then gets an empty name.
    const auto nameOf = [](const ValueDict* user) { return user ? user->getText("name") : ""; };
    const auto addHelpers = [&](BattleDetailRow::Kind kind, const ValueArray* helpers)
    {
        for (const ValueDict* helper : recordsOf(helpers))
            m_rows.push_back({.kind = kind,
                              .player = nameOf(helper),
                              .soldiers = helper->getArray("armyInfo"),
                              .generalKills = killsOf(helper->getArray("genKill"))});
    };

    // Assigning starts the list afresh with the column heads. The short form fills the struct's
    // first member, so kind has to stay first.
    m_rows = {{BattleDetailRow::columns}};
    // The heading and the main army depend on the report, while helpers are added either way. An
    // attacker with two helpers against a lone defender gives seven rows: columns, attackers,
    // three armies, defenders and one army.
    if (m_mail->atkReport)
    {
        m_rows.push_back({BattleDetailRow::attackers});
        m_rows.push_back({.kind = BattleDetailRow::attackingArmy,
                          .player = nameOf(m_mail->atkUser),
                          .soldiers = m_mail->atkReport,
                          .generalKills = killsOf(m_mail->atkGenKill),
                          .dragon = m_mail->atkDragon});
    }
    addHelpers(BattleDetailRow::attackingArmy, m_mail->atkHelpReport);
    if (m_mail->defReport)
    {
        m_rows.push_back({BattleDetailRow::defenders});
        m_rows.push_back({.kind = BattleDetailRow::defendingArmy,
                          .player = nameOf(m_mail->defUser),
                          .soldiers = m_mail->defReport,
                          .defences = m_mail->defFortLost,
                          .generalKills = killsOf(m_mail->defGenKill)});
    }
    addHelpers(BattleDetailRow::defendingArmy, m_mail->defHelpReport);
    if (m_mail->defProtectActivate)
        m_rows.push_back({BattleDetailRow::protection});
}

void MailBattleDetailView::btnClose(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}
