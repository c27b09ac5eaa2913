#include "album/Album.h"

#include "kit/ServerData.h"
#include "model/DenseFogInfo.h"
#include "model/MailMonsterInfo.h"
#include "model/MailResourceInfo.h"
#include "model/StoredMails.h"
#include "view/popup/mail/BattleReportMailPopUpView.h"
#include "view/popup/mail/ChooseUserView.h"
#include "view/popup/mail/HoldZoneMail.h"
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
#include "view/popup/mail/ResourceMailPopUpView.h"
#include "view/popup/mail/WorldBossMailView.h"

namespace
{
/** The reader that a tap on the mail's row opens. */
Album::Page letter(const std::string& name, const std::string& uid)
{
    return {name, [uid](Album&)
            { PopupViewController::getInstance()->addPopupInView(createSystemReader(storedMail(uid))); }};
}

template <class Reader>
Album::Page report(const std::string& name, const std::string& uid)
{
    return {name, [uid](Album& a) { a.openPanel<Reader>(storedMail(uid)); }};
}

/** One of the reports that the system's folder gathers, as the others show it. */
template <class Reader>
Album::Page single(const std::string& name, const std::string& mail)
{
    return {name, [mail](Album& a)
            {
                const CCSafeObject<MailInfo> one = parsed<MailInfo>(serverData(mail));
                one->isReadContent = true;
                one->reward = serverData(mail)->getArray("reward");
                a.openPanel<Reader>(one);
            }};
}

template <class List>
List* listOfType(int type)
{
    return dynamic_cast<List*>(storedMailOfType(type));
}

const Album::Pages pages = {
    {"MailPopUpView", [](Album& a) { a.openPanel<MailPopUpView>(0); }},
    {"MailSystemListPopUp", [](Album& a) { a.openPanel<MailSystemListPopUp>(MailFolder::reports); }},
    {"MailSystemListPopUp notices",
     [](Album& a) { a.openPanel<MailSystemListPopUp>(MailFolder::notices); }},
    {"MailDialogView", [](Album& a) { a.openPanel<MailDialogView>(storedConversation("1000005", false)); }},
    {"MailWritePopUpView",
     [](Album&)
     { PopupViewController::getInstance()->addPopupInView(MailWritePopUpView::create("", "", "", "")); }},
    {"MailWritePopUpView gift",
     [](Album&)
     {
         PopupViewController::getInstance()->addPopupInView(
             MailWritePopUpView::createWithGift("Mirela", 0, GiftItem::one));
     }},
    {"MailGiftItemView", [](Album& a) { a.open<MailGiftItemView>(Size(560, 600), GiftItem::one); }},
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
    letter("MailReadPopUpView bossend", "bossend"),
    letter("MailAnnouncePopUp", "letter-update"),
    letter("MailGiftReadPopUpView", "letter-gift"),
    letter("WorldBossRewardMailView", "boss"),

    letter("BattleReportMailPopUpView", "battle"),
    {"MailBattleDetailView", [](Album& a) { a.open<MailBattleDetailView>(storedMail("battle")); }},
    letter("DetectMailPopUpView", "scout"),
    letter("DetectMailPopUpView warning", "scouted"),
    letter("ExplorePopUpView", "explore"),
    letter("OccupyMailPopUpView", "camp1"),
    report<HoldZoneMail>("HoldZoneMail", "zone1"),
    report<MailDragonActionListView>("MailDragonActionListView", "dragon1"),
    report<MailDragonActionListView>("MailDragonActionListView grown", "dragon2"),
    report<WorldBossMailView>("WorldBossMailView", "boss"),

    letter("MailResourcePopUpView", "gathered1"),
    letter("MailResourceHelpView", "help1"),
    letter("MailMonsterListView", "hunt2"),
    {"MailClearDenseFogPopVew",
     [](Album& a)
     {
         a.openPanel<MailClearDenseFogPopVew>(
             listOfType<MailClearDenseCellFogInfo>(MailType::clearedFog));
     }},
    single<ResourceMailPopUpView>("ResourceMailPopUpView", R"({"uid": "one", "type": 5, "level": 3,
        "pointId": 5000, "reward": [{"t": 3, "v": 25000}, {"t": 0, "v": 700}, {"t": 1, "v": 80}]})"),
    single<MonsterAttackPopUpView>("MonsterAttackPopUpView", R"({"uid": "one", "type": 18})"),
};

const Album::Chapter chapter("mail", pages);
} // namespace
