/*
 * Shows the alliance's windows as its members, its leader, an applicant and a player without an
 * alliance see them. The preparation gives the player an alliance on the server and, after each
 * log-in, fills in his market; the pages start from that. Several of them change shared state,
 * such as the own rank, just before they create a view, because the view is to show that state.
 * Others send a push or tap a button, and the game opens the window itself.
 */
#include "Ext/Everyday.h"
#include "album/Album.h"

#include "controller/ActivityController.h"
#include "controller/AllianceManager.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/base/Clock.h"
#include "kit/Find.h"
#include "kit/ServerData.h"
#include "model/AllianceInfo.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/AlertAddAllianceView.h"
#include "view/popup/alliance/AllRankListPopUpView.h"
#include "view/popup/alliance/AllScienceCell.h"
#include "view/popup/alliance/AllToolNumSelectView.h"
#include "view/popup/alliance/AllianceActBossView.h"
#include "view/popup/alliance/AllianceActivityRewardView.h"
#include "view/popup/alliance/AllianceApplyInfoView.h"
#include "view/popup/alliance/AllianceApplyMessageView.h"
#include "view/popup/alliance/AllianceApplyView.h"
#include "view/popup/alliance/AllianceCheckView.h"
#include "view/popup/alliance/AllianceCommentView.h"
#include "view/popup/alliance/AllianceDonateRankView.h"
#include "view/popup/alliance/AllianceEditAnnounceView.h"
#include "view/popup/alliance/AllianceFunView.h"
#include "view/popup/alliance/AllianceHelpView.h"
#include "view/popup/alliance/AllianceInfoMembersCell.h"
#include "view/popup/alliance/AllianceInfoMembersView.h"
#include "view/popup/alliance/AllianceInfoView.h"
#include "view/popup/alliance/AllianceIntroTip.h"
#include "view/popup/alliance/AllianceInviteView.h"
#include "view/popup/alliance/AllianceManagerFunView.h"
#include "view/popup/alliance/AllianceMarketView.h"
#include "view/popup/alliance/AllianceMassTeamView.h"
#include "view/popup/alliance/AllianceMoveCityConfirmView.h"
#include "view/popup/alliance/AllianceNewPlayerTalkUI.h"
#include "view/popup/alliance/AllianceOrderView.h"
#include "view/popup/alliance/AllianceRankAttrView.h"
#include "view/popup/alliance/AllianceRankView.h"
#include "view/popup/alliance/AllianceResourceTradeView.h"
#include "view/popup/alliance/AllianceScienceDonateView.h"
#include "view/popup/alliance/AllianceScienceView.h"
#include "view/popup/alliance/AllianceShopView.h"
#include "view/popup/hud/UIComponent.h"

namespace
{
// Both pages of the announcement's editor use this text, the one for writing and the one for
// reading.
const std::string announcement = "Help each other, and mind the borders. On Friday at eight we march on the "
                                 "Wolfpack: bring your soldiers.";
// Shown by itself in AllianceApplyMessageView, and as the applicant's message in
// AllianceManagerFunView.
const std::string application =
    "I have wood to spare, and am here every evening. My brother would come, too.";

// Returns the window, so that a page can go on to touch one of its rows; the second that passes
// gives the rows time to appear.
AllianceInfoMembersView* members(Album& a)
{
    auto* list = a.openPanel<AllianceInfoMembersView>(AllianceInfo::own().uid, false, 0);
    a.pass(1s);
    return list;
}

// ownRank is the rank of the one who looks, rank that of the member he looks at. With 5 and 3 the
// player looks down on a member, with 4 and 5 up at his leader, and with 4 and 0 at an applicant,
// who alone brings a message.
void showMember(Album& a, int ownRank, int rank, const std::string& message = "")
{
    const CCSafeObject<AllianceInfoMember> member = AllianceInfoMember::create();
    member->parse(serverData(R"({"uid": "1000021", "name": "Runa", "pic": "g008"})"));
    // The setters come after parse, so that parsing cannot undo them; the data above has neither a
    // rank nor an alliance.
    member->setApplyMessage(message);
    member->setRank(rank);
    member->setAllianceId(AllianceInfo::own().uid);
    // Set before the view is created, and not put back afterwards. A page that depends on the own
    // rank therefore has to set it itself, as those of AllianceFunView do.
    AllianceInfo::own().rank = ownRank;
    a.open<AllianceManagerFunView>(member.getObject(), Point(100, 600), false);
}

/** As a player without an alliance sees it. */
template <class View>
void openAlone(Album& a)
{
    // A reference, since the change has to reach the player that the views read.
    PlayerInfo& player = GlobalData::shared()->playerInfo;
    // A copy of its own, which outlives the change in the next line and is what gets put back at
    // the end.
    const std::string alliance = player.getAllianceId();
    player.setAllianceId("");
    a.openPanel<View>();
    // The id stays away for half a second after opening, so that what the view does in its first
    // frames still finds no alliance.
    a.pass(500ms);
    // Without this, the pages that follow in the same log-in would find the player without his
    // alliance.
    player.setAllianceId(alliance);
}

// row counts from 0 in the order in which findDownwards gives the cells. The tap on the cell opens
// the donation window, which no page creates directly.
void openScience(Album& a, size_t row)
{
    auto* sciences = a.openPanel<AllianceScienceView>();
    a.pass(1s);
    a.tap(findDownwards<AllScienceCell>(sciences).at(row), "m_touchNode");
}

const Album::Pages pages = {
    {"AlertAddAllianceView", [](Album& a) { a.open<AlertAddAllianceView>(); }},
    {"AllRankListPopUpView", [](Album& a) { a.openPanel<AllRankListPopUpView>(); }},
    {"AllToolNumSelectView",
     [](Album& a)
     {
         a.openPanel<AllianceShopView>(0, 1); // which asks for the stock
         // Gives the answer about the stock time to come before the next popup is made for one of
         // the goods.
         a.pass(1s);
         a.open<AllToolNumSelectView>(200201);
     }},
    {"AllianceActBossView",
     [](Album& a) { a.open<AllianceActBossView>(ActivityController::getInstance()->getActObj("57003")); }},
    {"AllianceActBossView soon",
     [](Album& a)
     {
         const CCSafeObject<ActivityEventObj> event = ActivityEventObj::create();
         // The start lies in the future, so the event has not begun: it starts in 3800 seconds, a
         // little over an hour, and ends 86400 seconds later, that is 90200 from now.
         event->startTime = worldTime() + 3800;
         event->endTime = event->startTime + 86400;
         a.open<AllianceActBossView>(event.getObject());
     }},
    {"AllianceActivityRewardView", [](Album& a) { a.open<AllianceActivityRewardView>(); }},
    {"AllianceActivityRewardView alliances",
     [](Album& a)
     {
         auto* view = a.open<AllianceActivityRewardView>();
         a.pass(1s);
         // The page before this one shows the tab that the view opens with; here another is tapped
         // once the view has had a second.
         a.tap(view, "m_tab2");
     }},
    {"AllianceActivityRewardView players",
     [](Album& a)
     {
         auto* view = a.open<AllianceActivityRewardView>();
         a.pass(1s);
         a.tap(view, "m_tab3");
     }},
    {"AllianceApplyInfoView", [](Album& a) { a.open<AllianceApplyInfoView>("a4"); }},
    {"AllianceApplyMessageView", [](Album& a) { a.open<AllianceApplyMessageView>(application); }},
    {"AllianceApplyView", [](Album& a) { a.openPanel<AllianceApplyView>(AllianceInfo::own().uid, false); }},
    {"AllianceCheckView", [](Album& a) { a.open<AllianceCheckView>(); }},
    {"AllianceCommentView", [](Album& a) { a.openPanel<AllianceCommentView>("a2"); }},
    {"AllianceDonateRankView", [](Album& a) { a.openPanel<AllianceDonateRankView>(0); }},
    {"AllianceEditAnnounceView", [](Album& a) { a.open<AllianceEditAnnounceView>(announcement, true); }},
    {"AllianceEditAnnounceView read",
     [](Album& a) { a.open<AllianceEditAnnounceView>(announcement, false); }},
    {"AllianceFunView leader",
     [](Album& a)
     {
         AllianceInfo::own().rank = 5;
         a.openPanel<AllianceFunView>();
     }},
    {"AllianceFunView",
     [](Album& a)
     {
         // Set although the player logs in with rank 4, as the page before leaves him with 5 when
         // both run in the same log-in.
         AllianceInfo::own().rank = 4;
         a.openPanel<AllianceFunView>();
     }},
    {"AllianceHelpView", [](Album& a) { a.openPanel<AllianceHelpView>(); }},
    {"AllianceHelpView alone", [](Album& a) { openAlone<AllianceHelpView>(a); }},
    {"AllianceInfoMembersView", [](Album& a) { members(a); }},
    {"AllianceInfoMembersView open",
     [](Album& a)
     {
         auto* list = members(a);
         // The third row, touched on the cell itself and not on one of its members. The second
         // after it lets the row unfold.
         a.touch(findDownwards<AllianceInfoMembersCell>(list).at(2));
         a.pass(1s);
     }},
    {"AllianceInfoMembersView other", [](Album& a) { a.openPanel<AllianceInfoMembersView>("a2", true, 0); }},
    {"AllianceInfoView", [](Album& a) { a.tap(UIComponent::getInstance(), "m_allianceBtn"); }},
    {"AllianceInfoView events",
     [](Album& a)
     {
         a.tap(UIComponent::getInstance(), "m_allianceBtn");
         // Needs the window that the button above has just opened, and finds it by its class among
         // the popups.
         a.tap(a.top<AllianceInfoView>(), "m_EditNode");
     }},
    {"AllianceIntroTip", [](Album& a)
     { a.open<AllianceIntroTip>(false, Point(300, -17), localText("107082"))->setPosition(20, 500); }},
    {"AllianceInviteView",
     [](Album& a) { a.openPanel<AllianceInviteView>(0, AllianceInviteView::invite, "", ""); }},
    {"AllianceInviteView recipient",
     [](Album& a) { a.openPanel<AllianceInviteView>(0, AllianceInviteView::recipient, "", ""); }},
    {"AllianceJoinPushPopupView",
     [](Album& a)
     {
         // No view is created here: the push alone makes the game open the popup. The alliance has
         // the uid "a1", the same as in the player's document below.
         a.server.pushes("push.al.join",
                         R"({"alliance": {"uid": "a1", "alliancename": "Oakenhold", "rank": 4}})");
     }},
    {"AllianceManagerFunView heir", [](Album& a) { showMember(a, 5, 3); }},
    {"AllianceManagerFunView member", [](Album& a) { showMember(a, 4, 2); }},
    {"AllianceManagerFunView leader", [](Album& a) { showMember(a, 4, 5); }},
    {"AllianceManagerFunView applicant", [](Album& a) { showMember(a, 4, 0, application); }},
    {"AllianceMarketView", [](Album& a) { a.openPanel<AllianceMarketView>(); }},
    {"AllianceMarketView alone", [](Album& a) { openAlone<AllianceMarketView>(a); }},
    {"AllianceMoveCityConfirmView", [](Album& a) { a.open<AllianceMoveCityConfirmView>(); }},
    {"AllianceNewPlayerTalkUI",
     [](Album& a)
     {
         a.server.pushes("push.newplayer.addal",
                         R"({"uid": "1000031", "name": "Vesna", "msgType": 1, "picVer": "0"})");
         // The view comes up in answer to the push, so the page lets four seconds of the game go
         // by for it.
         a.pass(4s);
     }},
    {"AllianceOrderView", [](Album& a) { a.open<AllianceOrderView>("1000021"); }},
    {"AllianceRankAttrView", [](Album& a) { a.openPanel<AllianceRankAttrView>(); }},
    {"AllianceRankView power", [](Album& a) { a.openPanel<AllianceRankView>(1); }},
    {"AllianceRankView kills", [](Album& a) { a.openPanel<AllianceRankView>(2); }},
    {"AllianceRankView zones", [](Album& a) { a.openPanel<AllianceRankView>(3); }},
    {"AllianceResourceTradeView",
     [](Album& a)
     {
         auto* market = a.openPanel<AllianceMarketView>();
         a.pass(1s);
         // The trade window belongs to one member of the market, here the first, and is reached by
         // the help button in his row.
         a.tap(findDownwards<AllianceMarketCell>(market).at(0), "m_btnHelp");
     }},
    {"AllianceScienceView", [](Album& a) { a.openPanel<AllianceScienceView>(); }},
    {"AllianceScienceView research",
     [](Album& a)
     {
         // Taken once, so that both times of the research count from the same moment. It began 240
         // seconds ago and ends in 360: of ten minutes, four are over, or 40 percent.
         const long now = Clock::milliseconds();
         // The two question marks are filled in the order of the arguments, the start first. The
         // science is 770100, which the player's document has at level 3 with all its 100 points,
         // so the research follows from that state.
         a.server.pushes(
             "push.al.science",
             json(R"({"scienceId": 770100, "level": 3, "star": 3, "currentPro": 100, "needPro": 100,
                             "para2": 6, "nextPara2": 8, "startTime": ?, "finishTime": ?})",
                  now - 240'000, now + 360'000));
         // The push has to be dealt with before the window is created, so that it opens with the
         // research under way.
         a.pass(100ms);
         a.openPanel<AllianceScienceView>();
     }},
    {"AllianceScienceDonateView", [](Album& a) { openScience(a, 0); }},
    {"AllianceScienceDonateView full", [](Album& a) { openScience(a, 1); }},
    {"AllianceMassTeamView",
     [](Album&)
     {
         // The target is the index three after the player's own city, so it moves with the city
         // and needs no fixed place. This is the one page here that plays in the world, and it
         // stands last, so that the scene changes only once.
         AllianceManager::getInstance()->openAllianceMassView(
             WorldController::getIndexByPoint(WorldController::getInstance()->selfCityPoint) + 3);
     },
     SceneController::sceneWorld},
};

/** His alliance, with sciences in every state: two with some stars, one full, and one that opens the next
 * floor. */
const Album::Preparation preparation = {
    .player = R"({"alliance": {
    "uid": "a1", "alliancename": "Oakenhold", "abbr": "OAK", "icon": "Tree", "country": "GB", "language": "9510001",
    "curMember": 32, "maxMember": 50, "fightpower": 1250000, "learderName": "Mirela", "learderUid": "1000002",
    "recruit": 1, "announce": "Help each other, and mind the borders.", "intro": "We build together.", "rank": 4,
    "jointime": 1700000000000, "point": 1800, "accPoint": 1800, "alliancepoint": 52000, "signcount": 14,
    "territory": [{"uid": "fortress-1", "name": "", "count": 1}],
    "sciences": [
        {"scienceId": 770000, "level": 4, "star": 2, "currentPro": 40, "needPro": 100, "para1": "50", "para2": 8, "nextPara2": 10},
        {"scienceId": 770100, "level": 3, "star": 3, "currentPro": 100, "needPro": 100, "para1": "53", "para2": 6, "nextPara2": 8},
        {"scienceId": 770200, "level": 10, "star": 3, "currentPro": 100, "needPro": 100, "para1": "68", "para2": 20, "nextPara2": 20},
        {"scienceId": 770300, "level": 0, "star": 1, "currentPro": 20, "needPro": 100, "para1": "66", "para2": 0, "nextPara2": 2}
    ]}})",
    .begin = [](Album&)
    {
        // Done after log-in and not in the document above, as the building has to exist in the
        // controller first. The pointer leads to the controller's own record, so the market and
        // trade pages see both values.
        FunBuildInfo* market = FunBuildController::getInstance()->getFunbuildById_2(Album::building(401));
        market->para1 = 26000; // what it can send
        market->para2 = 14;    // in percent, the tax
    }};

const Album::Chapter chapter("alliance", pages, preparation);
} // namespace
