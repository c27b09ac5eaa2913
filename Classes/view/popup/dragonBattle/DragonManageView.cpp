/*
 * Lists the members of an alliance and lets a button switch each one between fighting and not. A
 * tap sends a request that keeps the member's record; once accepted, the reply writes the new
 * state into that record and posts a notice. The view, which shares the record, then corrects its
 * count and redraws the cells. The order matters, since the listener reads the state from the
 * record it is given.
 */
#include "view/popup/dragonBattle/DragonManageView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/DragonBattleCommands.h"
#include "controller/LocalController.h"
#include "engine/base/ValueArray.h"
#include "engine/control/Button.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
constexpr const char* fighterChange = "dragon.battle.alliance.play"; // with the member

bool fights(const ValueDict* member)
{
    return member->getInt("fight") != 0;
}

/** Asks for a member to fight or not. Rows are reused: his may show another when the reply comes. */
class FighterRequest : public RefObject
{
public:
    static void send(ValueDict* member)
    {
        const CCSafeObject<FighterRequest> asked = new FighterRequest;
        // The safe object has taken its own reference, so the one from new is given up here;
        // otherwise the request would never be freed.
        asked->release();
        asked->m_member = member;
        // The wanted state is fixed at the tap and later compared with the record.
        asked->m_state = fights(member) ? 0 : 1;
        request(asked, new DragonBattleAlliancePlayCommand(member->getText("uid"), asked->m_state))
            .then(&FighterRequest::successCallBack);
    }

private:
    void successCallBack(ValueDict* params)
    {
        // A reply without a code counts as a refusal.
        const bool isAccepted = params->has("code") && params->getInt("code") == 0;
        // Two quick taps ask for the same state twice. The first reply sets it and the second
        // stops here, so the member is counted once.
        if (!isAccepted || m_member->getInt("fight") == m_state)
            return;
        // Must precede the notice: onFighterChange takes the direction of the change from this
        // value.
        m_member->set("fight", m_state);
        post(fighterChange, m_member);
    }

    CCSafeObject<ValueDict> m_member;
    int m_state = 0;
};
} // namespace

DragonManageView* DragonManageView::create()
{
    return createWith<DragonManageView>(&DragonManageView::init);
}

bool DragonManageView::init()
{
    constexpr int blankRows = 3; // until the reply comes
    PopupBaseView::init();
    useSheets(this, {506});
    // Binds the members; the stretching and all texts below depend on it.
    loadLayout(this, "DragonManageView");
    setTitleName(localText("140044"));
    growDownward(m_infoList, stretchBG(m_viewBg));

    showCount();
    m_txt2->setString(localText("140046", {"3"}));
    m_txt3->setString(localText("140047"));
    m_txt4->setString(localText("140038"));
    m_txt5->setString(localText("140048"));
    // Empty records have no uid, so their buttons send nothing.
    for (int i = 0; i < blankRows; ++i)
        m_members.emplace_back(ValueDict::create());
    m_list = ListView::in(
        m_infoList, {640, 146}, [this] { return m_members.size(); },
        [this](int i) { return m_list->cell<DragonMemberCell>(m_members[i].getObject()); });
    m_list->setTouchPriority(1);
    m_list->reloadData();
    observeOnStage(this, fighterChange, &DragonManageView::onFighterChange, Missed::forget);
    const Size& size = m_infoList->getContentSize();
    Node* cover = Node::create(); // the sign lies round its position
    cover->setContentSize(size);
    cover->setPosition(size.width / 2, size.height / 2);
    m_infoList->addChild(cover);
    request(this, new DragonBattleAllianceInfoCommand).waitOn(cover).then(&DragonManageView::getData);
    return true;
}

bool DragonManageView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_viewBg, m_infoList, m_txt1, m_txt2, m_txt3, m_txt4, m_txt5, m_titleNode);
}

void DragonManageView::getData(ValueDict* params)
{
    // Without a list in the reply the rows stay as they are, but the two counts are still taken
    // from it.
    if (const ValueArray* members = params->getArray("list"))
    {
        m_members.clear();
        for (ValueDict* member : recordsOf(members))
            m_members.emplace_back(member);
        m_list->reloadData();
    }
    m_fighters = params->getInt("fightNum");
    m_mostFighters = params->getInt("maxFightNum");
    showCount();
}

void DragonManageView::onFighterChange(RefObject* member)
{
    // Compares addresses, not uids: the notice carries the very record that the list holds.
    const auto isHis = [member](const auto& listed) { return listed.getObject() == member; };
    if (std::ranges::none_of(m_members, isHis))
        return; // chosen before this list was opened: its own reply counts him
    // The record already has its new state: with 3 fighters, one who now fights gives 4 and one
    // taken out gives 2.
    m_fighters += fights(CCCommonUtils::castDict(member)) ? 1 : -1;
    showCount();
    // Lets the cells read the records again, so that the button gets its other title.
    m_list->reloadInPlace();
}

void DragonManageView::showCount()
{
    m_txt1->setString(localText("140045", {std::to_string(m_fighters), std::to_string(m_mostFighters)}));
}

// A member

DragonMemberCell* DragonMemberCell::create(ValueDict* member)
{
    return createWith<DragonMemberCell>(&DragonMemberCell::init, member);
}

bool DragonMemberCell::init(ValueDict* member)
{
    loadLayout(this, "DragonMemberCell");
    setData(member);
    return true;
}

bool DragonMemberCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_txt1, m_txt2, m_txt3, m_battleBtn);
}

ControlHandler DragonMemberCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickBatlle", &DragonMemberCell::onClickBatlle);
}

void DragonMemberCell::setData(ValueDict* member)
{
    // Stored even when null, so that the button of a cell without a member does nothing.
    m_member = member;
    if (!member)
        return;
    m_txt1->setString(std::to_string(member->getInt("rank")));
    m_txt2->setString(member->getText("name"));
    m_txt3->setString(CC_CMDITOAD(member->getDouble("power")));
    CCCommonUtils::setButtonTitle(m_battleBtn, localText(fights(member) ? "140050" : "140049"));
}

void DragonMemberCell::onClickBatlle(RefObject* /*sender*/, unsigned /*event*/)
{
    // Stops the blank rows, which stand in the list until the reply comes.
    if (m_member && !m_member->getText("uid").empty())
        FighterRequest::send(m_member);
}
