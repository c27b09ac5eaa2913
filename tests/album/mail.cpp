/*
 * Shows the mail popups: the folders, writing, gifts, letters and the many kinds of reports. The
 * pages look up stored mails by a fixed uid or by type and pass them through kept, so a missing
 * one ends the page with an exception. The helpers letter and report build pages for the two usual
 * ways to open a mail, alone or over its folder's list. For two views, single makes up a mail that
 * was never stored.
 */
#include "album/Album.h"
#include "controller/PopupViewController.h"
#include "model/ItemId.h"

#include "kit/Find.h"
#include "kit/ServerData.h"
#include "model/DenseFogInfo.h"
#include "model/MailMonsterInfo.h"
#include "model/MailResourceInfo.h"
#include "model/StoredMails.h"
#include "view/popup/mail/BattleReportMailPopUpView.h"
#include "view/popup/mail/ChooseUserView.h"
#include "view/popup/mail/DetectMailPopUpView.h"
#include "view/popup/mail/ExplorePopUpView.h"
#include "view/popup/mail/HoldZoneMail.h"
#include "view/popup/mail/MailAnnouncePopUp.h"
#include "view/popup/mail/MailBattleDetailView.h"
#include "view/popup/mail/MailClearDenseFogPopVew.h"
#include "view/popup/mail/MailDialogView.h"
#include "view/popup/mail/MailDragonActionListView.h"
#include "view/popup/mail/MailGiftView.h"
#include "view/popup/mail/MailPopUpView.h"
#include "view/popup/mail/MailReaders.h"
#include "view/popup/mail/MailSystemListPopUp.h"
#include "view/popup/mail/MailWritePopUpView.h"
#include "view/popup/mail/MonsterAttackPopUpView.h"
#include "view/popup/mail/OccupyMailPopUpView.h"
#include "view/popup/mail/ResourceMailPopUpView.h"
#include "view/popup/mail/WorldBossMailView.h"

#include <stdexcept>

namespace
{
/** A player who has played for a while may have deleted it. */
template <class Mail>
Mail* kept(Mail* mail)
{
    // Hands the pointer back unchanged so that calls can be nested; the throw leaves the page
    // before a reader is created with null.
    return mail ? mail : throw std::out_of_range("the mail has been deleted");
}

/** The reader that a tap on the mail's row opens. */
Album::Page letter(const std::string& name, const std::string& uid)
{
    // The uid is captured by value, since the parameter is gone when the page runs. The mail is
    // looked up only then, not while the list of pages is built at program start.
    return {name, [uid](Album&) {
                PopupViewController::getInstance()->addPopupInView(createSystemReader(kept(storedMail(uid))));
            }};
}

/** Of another folder: its list lies below, has read the contents, and gives the bar its title. */
template <class Reader>
Album::Page report(const std::string& name, const std::string& uid, int folder = MailFolder::reports)
{
    // The reader's type cannot be deduced from the arguments, so each caller names it. The folder
    // must be the one that holds the mail: "dragon1" needs MailFolder::dragons, while "scout" can
    // do with the default.
    return {name, [uid, folder](Album& a)
            {
                a.openPanel<MailSystemListPopUp>(folder);
                // The contents take a moment to arrive; without the wait the reader could open on
                // a mail that has none yet.
                a.pass(1s);
                a.openPanel<Reader>(kept(storedMail(uid)));
            }};
}

/** One of the reports that the system's folder gathers, as the others show it. */
CCSafeObject<MailInfo> single(int type)
{
    ValueDict* report = serverData(R"({"uid": "one", "reward": [{"t": 3, "v": 25000}, {"t": 0, "v": 700}]})");
    // Added here and not in the text above, so that one report serves both for gathering and for
    // the hunt.
    report->set("type", type);
    CCSafeObject<MailInfo> mail = parsed<MailInfo>(report);
    // Borrowed from a stored mail to give a plausible date, which makes the mail "boss" a
    // precondition of these pages too.
    mail->createTime = kept(storedMail("boss"))->createTime;
    mail->level = 3;
    mail->pointId = 604500;
    // The reward is filled in by hand below, so there is nothing left to fetch for this mail.
    mail->isReadContent = true;
    mail->reward = report->getArray("reward");
    return mail;
}

template <class List>
List* listOfType(int type)
{
    // Only a missing mail throws here. A stored one of another class makes the cast yield null, so
    // List has to fit the type given.
    return dynamic_cast<List*>(kept(storedMailOfType(type)));
}

const Album::Pages pages = {
    {"MailPopUpView", [](Album& a) { a.openPanel<MailPopUpView>(0); }},
    {"MailSystemListPopUp", [](Album& a) { a.openPanel<MailSystemListPopUp>(MailFolder::reports); }},
    {"MailSystemListPopUp notices", [](Album& a) { a.openPanel<MailSystemListPopUp>(MailFolder::notices); }},
    {"MailDialogView",
     [](Album& a) { a.openPanel<MailDialogView>(kept(storedConversation("1000005", false))); }},
    {"MailWritePopUpView", [](Album&)
     { PopupViewController::getInstance()->addPopupInView(MailWritePopUpView::create("", "", "", "")); }},
    {"MailWritePopUpView gift",
     [](Album&)
     {
         PopupViewController::getInstance()->addPopupInView(
             MailWritePopUpView::createWithGift("Mirela", 0, ItemId::gift));
     }},
    {"MailGiftItemView",
     [](Album& a)
     {
         // Kept in a variable, because the cell to tap is searched for inside this view and not in
         // the whole scene.
         auto* view = MailWritePopUpView::createWithGift("Mirela", 0, ItemId::gift);
         PopupViewController::getInstance()->addPopupInView(view);
         a.pass(1s);
         // The cells may not exist right after the view is added, hence the second before this
         // search.
         a.tap(findIn<MailGiftCell>(view), "m_sprChoose");
     }},
    {"ChooseUserView",
     [](Album& a) { a.openPanel<ChooseUserView>(USER_SOURCE::allianceMembers, 3, "101014", ""); }},

    letter("MailReadPopUpView", "m1"),
    letter("MailReadPopUpView rewards", "letter-rewards"),
    letter("MailReadPopUpView war", "letter-war"),
    letter("MailReadPopUpView studio", "letter-studio"),
    letter("MailReadPopUpView invitation", "letter-invitation"),
    letter("MailReadPopUpView application", "letter-application"),
    letter("MailReadPopUpView move", "letter-move"),
    letter("MailReadPopUpView removed", "letter-removed"),
    letter("WorldBossRewardMailView slain", "bossend"),
    report<MailAnnouncePopUp>("MailAnnouncePopUp", "letter-update", MailFolder::notices),
    letter("MailGiftReadPopUpView", "letter-gift"),
    letter("WorldBossRewardMailView", "boss"),

    report<BattleReportMailPopUpView>("BattleReportMailPopUpView", "battle"),
    {"BattleReportMailPopUpView streak",
     [](Album& a)
     {
         a.openPanel<MailSystemListPopUp>(MailFolder::reports); // fetches the content
         a.pass(1s);
         // This is the stored mail itself and not a copy, so what is written to it shows wherever
         // "battle" is opened.
         MailInfo* mail = kept(storedMail("battle"));
         // The figures are given as text, the thousands separator included. They have to be set
         // before the view is opened, as it gets nothing but the mail.
         mail->ckfWarInfo =
             serverData(R"({"score": "12,500", "shengdian": "2", "winNum": "4", "addScore": "800"})");
         a.openPanel<BattleReportMailPopUpView>(mail);
         // Taken back so that MailBattleDetailView, which opens the same mail on the next page,
         // sees it without the streak. The view above therefore has to read the figures while it
         // is being opened.
         mail->ckfWarInfo = nullptr;
     }},
    {"MailBattleDetailView", [](Album& a) { a.open<MailBattleDetailView>(kept(storedMail("battle"))); }},
    report<DetectMailPopUpView>("DetectMailPopUpView", "scout"),
    report<DetectMailPopUpView>("DetectMailPopUpView warning", "scouted"),
    {"ExplorePopUpView",
     [](Album& a)
     {
         // The helper report does not fit here, for it opens a MailSystemListPopUp, while this
         // mail gets its content through MailPopUpView.
         a.openPanel<MailPopUpView>(0); // fetches the content
         a.pass(1s);
         a.openPanel<ExplorePopUpView>(kept(storedMail("explore")));
     }},
    report<OccupyMailPopUpView>("OccupyMailPopUpView", "camp1"),
    report<HoldZoneMail>("HoldZoneMail", "held-zone"),
    report<MailDragonActionListView>("MailDragonActionListView", "dragon1", MailFolder::dragons),
    report<MailDragonActionListView>("MailDragonActionListView grown", "dragon2", MailFolder::dragons),
    report<WorldBossMailView>("WorldBossMailView", "boss"),

    letter("MailResourcePopUpView", "gathered1"),
    letter("MailResourceHelpView", "help1"),
    letter("MailMonsterListView", "hunt2"),
    {"MailClearDenseFogPopVew", [](Album& a)
     { a.openPanel<MailClearDenseFogPopVew>(listOfType<MailClearDenseCellFogInfo>(MailType::clearedFog)); }},
    {"ResourceMailPopUpView",
     [](Album& a) { a.openPanel<ResourceMailPopUpView>(single(MailType::gathering)); }},
    {"MonsterAttackPopUpView",
     [](Album& a) { a.openPanel<MonsterAttackPopUpView>(single(MailType::monsterHunt)); }},
};

// Has to stand below pages: objects at namespace scope are built in the order of their definitions
// within a file, and this one is built from the list.
const Album::Chapter chapter("mail", pages);
} // namespace
