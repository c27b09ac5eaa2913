/*
 * Shows the mail about one attack on the world boss: the boss with its remaining life and its
 * place, the player's own result, and up to three reward slots. init sets up the panel, fills the
 * slots from the mail's reward text and then has showOrFetch bring on the report, which
 * refreshView reads from worldBossInfo. Slots and report are refreshed apart from each other: a
 * rewardTaken notice redraws just the slots and the button. By the time refreshView runs,
 * worldBossInfo has to hold a dictionary with a "def" entry for the boss.
 */
#include "view/popup/mail/WorldBossMailView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/MailUpkeepCommands.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/PopupViewController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/text/SystemLabel.h"
#include "model/GlobalData.h"
#include "view/popup/mail/ReportParts.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
// A whole of 0 or less gives 0, so no division by zero reaches a label or the bar; 250 of 1000
// gives 0.25.
double shareOf(double part, double whole)
{
    return whole > 0 ? part / whole : 0;
}
} // namespace

WorldBossMailView* WorldBossMailView::create(MailInfo* mail)
{
    return createWith<WorldBossMailView>(&WorldBossMailView::init, mail);
}

bool WorldBossMailView::init(MailInfo* mail)
{
    useSheets(this, {504, 502, 206, 7}, {CCLoadSpriteType::monsterBust});
    if (!initReader(mail, "WorldBossMailView"))
        return false;
    setContentSize(Director::shared()->getWinSize());
    CCCommonUtils::setComPanelBack(m_backGround, 0);
    CCCommonUtils::setFourNailsToBack(m_backGround);
    m_battlePicNode->addChild(CCLoadSprite::createSprite("worldBossMail.png"));
    CCCommonUtils::setButtonTitle(m_getRewardBtn, localText("105572"));
    observeOnStage(this, MailController::rewardTaken, &WorldBossMailView::refreshRewardView);
    // The slots need just rewardId and rewardStatus of the mail, so they are filled before the
    // report is asked for.
    refreshRewardView(nullptr);
    showOrFetch();
    return true;
}

bool WorldBossMailView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // The base class is asked first; a name that it accepts does not reach the bindings below.
    return MailReader::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node)
               .MEMBERS(m_backGround, m_battlePicNode, m_monsterPicNode, m_monsterBack, m_monsterNameText,
                        m_monsterLifeText, m_bar, m_mailTitle, m_posTxt, m_attackText, m_upTitle,
                        m_upNodeText, m_nameTxt, m_picNode, m_killTxt, m_killCountTxt, m_deadTxt,
                        m_deadCountTxt, m_woundTxt, m_woundCountTxt, m_rewardTxt)
               .asFamily("m_rwdPicNode", m_rwdPicNodes)
               .asFamily("m_rwdNum", m_rwdNums)
               .asFamily("m_rwdCover", m_rwdCovers)
               .MEMBERS(m_getRewardBtn)
               .hides("m_shareBtn");
}

ControlHandler WorldBossMailView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    if (const ControlHandler common = MailReader::onResolveCCBCCControlSelector(target, name))
        return common;
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onGetRewardBtnPressed", &WorldBossMailView::onGetRewardBtnPressed);
}

// The report

void WorldBossMailView::refreshView()
{
    setTitleName(localText("137444"));
    m_upTitle->setString(localText("137451"));
    showBoss();

    const ValueDict* report = CCCommonUtils::castDict(m_mail->worldBossInfo);
    const ValueDict* own = nullptr;
    std::string leader;
    // The leader may stand after the player's own row, so the whole list is read before
    // showOwnResult gets both.
    for (const ValueDict* attacker : report->records("attList"))
    {
        if (attacker->getText("uid") == player().uid)
            own = attacker;
        if (attacker->getInt("leader") == 1)
            leader = attacker->getText("name");
    }
    // A player who is not in the list sees just the boss part; the fields for an own result are
    // then not touched.
    if (own)
        showOwnResult(own, leader, report->dict("def")->getDouble("mmhp"));
}

void WorldBossMailView::showBoss()
{
    const ValueDict* report = CCCommonUtils::castDict(m_mail->worldBossInfo);
    const ValueDict* boss = report->dict("def");
    const auto left = static_cast<float>(shareOf(boss->getDouble("mchp"), boss->getDouble("mmhp")));
    m_monsterLifeText->setString(CC_ITOA_Percent(left));
    // The bar is kept between 0 and 1 so that it can neither flip nor outgrow its full length,
    // while the label shows the share as computed: 1200 of 1000 gives 1.2 there and 1 here.
    m_bar->setScaleX(std::clamp(left, 0.f, 1.f));

    std::string name = CCCommonUtils::getNameById(boss->getText("id"));
    // A level of 0 or less leaves the name without a level text.
    if (const int level = boss->getInt("mLevel"); level > 0)
        name += " " + localText("115348", {std::to_string(level)});
    m_monsterNameText->setString(name);
    m_attackText->setString(localText("105547", {localText("102187"), name}));

    const Point tile = WorldController::getPointByIndex(report->getInt("xy"));
    const int x = static_cast<int>(tile.x);
    const int y = static_cast<int>(tile.y);
    m_mailTitle->setString(coordinatesText("105518", tile));
    m_posTxt->setString("x:" + std::to_string(x) + " y:" + std::to_string(y));

    Sprite* picture =
        CCLoadSprite::createSprite("worldBossMailMonster.png", true, CCLoadSpriteType::monsterBust);
    // Without this a second refresh would put a new picture over the old one.
    m_monsterPicNode->removeAllChildren();
    m_monsterPicNode->addChild(picture);
    m_monsterBack->setPreferredSize(picture->getContentSize());
}

void WorldBossMailView::showOwnResult(const ValueDict* own, const std::string& leader, double bossLife)
{
    m_upNodeText->setString(textWithNames("137455", {plainLine(leader)}));
    m_nameTxt->setString(plainLine(own->getText("name")));

    constexpr float portraitWidth = 80;
    Sprite* portrait = createPortrait(own->getText("pic"));
    // Brings the portrait to a width of 80 whatever the size of its picture: 160 gives a scale of
    // 0.5. The lower limit of 1 prevents a division by zero for a picture without width.
    portrait->setScale(portraitWidth / std::max(1.f, portrait->getContentSize().width));
    m_picNode->addChild(portrait);
    addCustomPortrait(m_picNode, own->getText("uid"), own->getInt("picVer"), 60);

    const ValueDict* result = own->dict("att");
    m_killTxt->setString(localText("105543") + ":");
    // The damage is shown as a share of the boss's full life, 50 of 1000 as 0.05, while the dead
    // and the wounded below are plain counts.
    m_killCountTxt->setString(CC_ITOA_Percent(shareOf(result->getDouble("kill"), bossLife)));
    m_deadTxt->setString(localText("105544") + ":");
    m_deadCountTxt->setString(CC_ITOA(result->getInt("dead")));
    m_woundTxt->setString(localText("105545") + ":");
    m_woundCountTxt->setString(CC_ITOA(result->getInt("hurt")));
    m_rewardTxt->setString(localText("137452"));
}

// The rewards

void WorldBossMailView::refreshRewardView(RefObject* /*object*/)
{
    const std::vector<std::string> entries = CCCommonUtils::splitString(m_mail->rewardId, "|");
    const bool isCollected = m_mail->rewardStatus == 1;
    // Nothing can be collected when there are no entries or when the status is already 1.
    m_getRewardBtn->setEnabled(!entries.empty() && !isCollected);
    // Walks over the slots and not over the entries, so a fourth entry would not be shown, and a
    // slot without an entry just has its cover hidden.
    for (size_t i = 0; i < std::size(m_rwdNums); ++i)
    {
        const bool hasReward = i < entries.size();
        m_rwdCovers[i]->setVisible(hasReward && isCollected);
        if (!hasReward)
            continue;
        std::vector<std::string> fields = CCCommonUtils::splitString(entries[i], ",");
        // An entry with too few fields becomes id 0 and amount 0, which keeps the reads of fields
        // 1 and 2 within the vector.
        if (fields.size() < 3)
            fields = {"", "0", "0"};
        // This method runs in init and again after a rewardTaken notice, so the earlier icon has
        // to go first.
        m_rwdPicNodes[i]->removeAllChildren();
        CCCommonUtils::createGoodsIcon(wholeOf(fields[1]), m_rwdPicNodes[i], {95, 95});
        m_rwdNums[i]->setString(CC_ITOA(wholeOf(fields[2])));
    }
}

void WorldBossMailView::onGetRewardBtnPressed(RefObject* /*sender*/, unsigned /*event*/)
{
    if (PopupViewController::getInstance()->getPlayingInAnim())
        return;
    // The button is locked for the request, so that a second tap does not ask for the same reward
    // again.
    request(this, new MailGetRewardCommand(m_mail->uid, m_mail->type)).locks(m_getRewardBtn).send();
}
