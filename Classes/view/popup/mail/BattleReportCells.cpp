/*
 * Fills the cells of a battle report from a MailInfo. PlayerInfoCell and MonsterInfoCell look up
 * their side's record with battleUser and then branch by who fought; PlayerEffectCell stacks the
 * bonuses it is handed. The two column cells are finished in a second step: setTitleBackScale
 * notes the side and schedules delaySacle, which fits the backgrounds to that half of the window.
 * Touches come in through cellTouch, which tests the coordinates and, for a player's side, the
 * portrait.
 */
#include "view/popup/mail/BattleReportCells.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/base/ValueArray.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/MailInfo.h"
#include "model/NameAndPortrait.h"
#include "view/popup/PopupBaseView.h"
#include "view/popup/lord/RoleInfoView.h"
#include "view/popup/mail/ReportParts.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr const char* monsterPicture = "tile_pop_icon21.png";

long sumOf(const ValueArray* entries, const char* key)
{
    long sum = 0;
    for (const ValueDict* entry : recordsOf(entries))
        sum += entry->getInt(key);
    return sum;
}

long sumOf(const ValueArray* numbers)
{
    long sum = 0;
    // A null list adds up to 0.
    for (int i = 0; numbers && i < numbers->count(); ++i)
        sum += numbers->getInt(i);
    return sum;
}

// The strength before the battle: 30 dead, 50 left and 20 wounded make 100.
long troopsOf(const ValueArray* report)
{
    return sumOf(report, "dead") + sumOf(report, "num") + sumOf(report, "hurt");
}

/** That x of the window, as the node's own position would have it. Its panel may still be sliding in. */
float windowX(const Node* node, float x)
{
    const Node* panel = node;
    // Climbs to the popup that holds the node. Measured from there, a popup still sliding shifts
    // both conversions alike, and the result is the place the node will have once the popup is at
    // rest.
    while (panel && !dynamic_cast<const PopupBaseView*>(panel))
        panel = panel->getParent();
    const Point place = panel ? panel->convertToWorldSpace({x, 0}) : Point(x, 0);
    // A node without a parent has no space to convert to and gets x back unchanged.
    return node->getParent() ? node->getParent()->convertToNodeSpace(place).x : x;
}
} // namespace

ValueDict* battleUser(const MailInfo* mail, BattleSide side)
{
    return CCCommonUtils::castDict(side == BattleSide::attacker ? mail->atkUser : mail->defUser);
}

void BattleColumnCell::setTitleBackScale(char side)
{
    // Any other letter leaves the facing as it was, 1 by default, but the fitting is scheduled all
    // the same.
    if (side == 'l' || side == 'r')
        m_facing = side == 'l' ? 1 : -1;
    scheduleOnce(&BattleColumnCell::delaySacle, 0.32f);
}

void BattleColumnCell::spanHalfWindow(Node* strip) const
{
    if (!strip)
        return;
    const float half = Director::shared()->getWinSize().width / 2;
    strip->setPositionX(windowX(strip, half));
    // A strip 160 wide in a window of 640 is scaled by 320 / 160 = 2. On the right the factor is
    // -2, which mirrors it about its anchor so that it runs the other way from the middle.
    strip->setScaleX(m_facing * half / strip->getContentSize().width);
}

// A side

PlayerInfoCell* PlayerInfoCell::create(MailInfo* mail, BattleSide side)
{
    return createWith<PlayerInfoCell>(&PlayerInfoCell::init, mail, side);
}

bool PlayerInfoCell::init(MailInfo* mail, BattleSide side)
{
    // The show methods below read these three members, so they are set first.
    m_mail = mail;
    m_user = battleUser(mail, side);
    m_isAttacker = side == BattleSide::attacker;
    loadLayout(this, "BattleReportPlayerInfoCellCCB");

    // Must be set before showNpc, which copies this text into m_bossPos.
    m_posText->setString(coordinatesText("105521", reportTile(mail, m_user->getInt("pointId"))));
    // A record with an npcId gets the boss layout, and any other the player's, monsters included.
    if (const std::string npcId = m_user->getText("npcId"); !npcId.empty())
        showNpc(npcId);
    else
        showPlayer();
    m_killText->setString(localText("105543"));
    m_loseText->setString(localText("105544"));
    m_woundedText->setString(localText("105545"));
    m_surplusText->setString(localText("114113"));
    addShowTeamInfo();
    return true;
}

bool PlayerInfoCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_nameText, m_posText, m_powerText, m_killText, m_killNumText, m_loseText, m_loseNumText,
                 m_woundedText, m_woundedNumText, m_surplusText, m_surplusNumText, m_trapLossTxt,
                 m_trapLossNum, m_playerNode, m_picNode, m_bossNode, m_bossPic, m_bossPos, m_bossDesc,
                 m_bossNumTxt, m_expBar, m_posBG, m_iconBtn, m_BackSprite, m_backGround);
}

void PlayerInfoCell::showPlayer()
{
    const bool isMonster = m_user->getBool("monster");
    const std::string uid = m_user->getText("uid");
    // A monster's uid is the id its name is looked up by; a player's record brings the name and
    // alliance itself.
    m_nameText->setString(
        isMonster ? CCCommonUtils::getNameById(uid)
                  : plainLine(nameWithAlliance(m_user->getText("alliance"), m_user->getText("name"))));

    // A loss of 1200 is shown as -1200; a loss of 0 is replaced by a text.
    const long lost = m_isAttacker ? m_mail->atkPowerLost : m_mail->defPowerLost;
    m_powerText->setString(localText("102163") + ": " +
                           (lost != 0 ? CC_CMDITOAL(-lost) : localText("105508")));

    Sprite* head =
        isMonster ? CCLoadSprite::createSprite(monsterPicture) : createPortrait(m_user->getText("pic"));
    // Brings the picture to a width of 94: one of 188 is scaled by 0.5. The lower limit of 1
    // avoids a division by zero when the picture has no width.
    head->setScale(94 / std::max(1.0f, head->getContentSize().width));
    m_picNode->addChild(head);
    addCustomPortrait(m_picNode, uid, m_user->getInt("picVer"), 85);
}

void PlayerInfoCell::showNpc(const std::string& npcId)
{
    m_nameText->setString(CCCommonUtils::getNameById(npcId));
    m_bossNode->setVisible(true);
    m_playerNode->setVisible(false);
    m_bossPos->setString(m_posText->getString());
    m_bossDesc->setString(localText("105539"));
    m_bossNumTxt->setString("");

    // A float, so that the share below isn't cut to a whole number: 30 survivors of 120 fill 0.25
    // * 266 = 66.5 of the bar. An empty report divides by 1 and leaves the bar empty.
    const float survivors = sumOf(m_mail->defReport, "num");
    m_expBar->setContentSize({survivors / std::max(1L, troopsOf(m_mail->defReport)) * 266, 28});
    Sprite* head =
        CCLoadSprite::createSprite(CCCommonUtils::getPropById(npcId, "icon_monster") + "_common.png");
    head->setScale((head->getContentSize().width - 12) / 105);
    m_bossPic->addChild(head);
}

void PlayerInfoCell::addShowTeamInfo()
{
    const ValueDict* army =
        CCCommonUtils::castDict(m_isAttacker ? m_mail->atkArmyTotal : m_mail->defArmyTotal);
    long kills = army->getInt("kill") + sumOf(m_isAttacker ? m_mail->atkGenKill : m_mail->defGenKill);
    // The defender is also credited with the kills of towers and forts, less the "dead" of the
    // attacker's dragon: 500 by the army, 20 by generals, 30 by towers and 10 by forts, less 5,
    // give 555.
    if (!m_isAttacker)
    {
        kills += sumOf(m_mail->defTowerKill, "kill") + sumOf(m_mail->defFortLost, "kill");
        kills -= CCCommonUtils::castDict(m_mail->atkDragon)->getInt("dead");
    }
    // Replaces the name that showPlayer or showNpc has set, so this method has to run after them.
    if (m_isAttacker ? m_mail->atkAlliance : m_mail->defAlliance)
        m_nameText->setString(textWithNames("105595", {plainLine(m_user->getText("name"))}));
    // Both sides get the label for lost traps as soon as the mail has such a list, but the
    // attacker's number is always 0.
    if (m_mail->defFortLost)
    {
        m_trapLossTxt->setString(localText("105555"));
        m_trapLossNum->setString(CC_ITOA(m_isAttacker ? 0 : sumOf(m_mail->defFortLost, "dead")));
    }
    m_killNumText->setString(CC_CMDITOAL(kills));
    m_loseNumText->setString(CC_CMDITOA(army->getInt("dead")));
    m_woundedNumText->setString(CC_CMDITOA(army->getInt("hurt")));
    m_surplusNumText->setString(CC_CMDITOA(army->getInt("num")));
}

void PlayerInfoCell::delaySacle(float /*seconds*/)
{
    if (!m_backGround)
        return;
    const float width = Director::shared()->getWinSize().width;
    // Aims at the middle of this half, then moves 7.5 towards the centre of the window. With a
    // width of 640 the left column comes to 160 + 7.5 and the right one to 480 - 7.5, both 320 -
    // 15 = 305 wide.
    m_backGround->setPositionX(windowX(m_backGround, width / 2 - m_facing * width / 4) + m_facing * 7.5f);
    m_backGround->setScaleX((width / 2 - 15) / m_backGround->getContentSize().width);
    // Follows the background, so it comes after that has been moved.
    m_playerNode->setPositionX(m_backGround->getPositionX() - 15);
    spanHalfWindow(m_BackSprite);
}

void PlayerInfoCell::cellTouch(Touch* touch)
{
    const int pointId = m_user->getInt("pointId");
    // The coordinates are tested first and win where the two areas overlap. A tap on the portrait
    // of a monster or an NPC does nothing.
    if (isTouchInside(m_posBG, touch))
        goToReportTile(pointId, reportTile(m_mail, pointId));
    else if (isTouchInside(m_iconBtn, touch) && isPlayer())
        playHeadClick();
}

bool PlayerInfoCell::isPlayer() const
{
    return m_user->getText("npcId").empty() && !m_user->getBool("monster");
}

void PlayerInfoCell::playHeadClick()
{
    // Someone else's panel is opened by uid; the reader's own is built from the local player's
    // data.
    if (const std::string uid = m_user->getText("uid"); uid != player().uid)
        RoleInfoView::createInfoByUid(uid);
    else
        openPanel(RoleInfoView::create(&player(), 0, "", "", ""));
}

// Its bonuses

PlayerEffectCell* PlayerEffectCell::create(const std::vector<BattleReportWarEffect>& effects)
{
    return createWith<PlayerEffectCell>(&PlayerEffectCell::init, effects);
}

bool PlayerEffectCell::init(const std::vector<BattleReportWarEffect>& effects)
{
    CCBLoadFile("BattleReportPlayerInfoCellCCB_1", this, this);
    m_nameText->setString(localText("114140"));
    // The rows are laid from 0 upwards and the title goes on top, so its place is known only after
    // the last row.
    float y = 0;
    // Values are rounded to whole numbers: 12.6 reads "+13%" when show is 0, otherwise "+13".
    for (const BattleReportWarEffect& effect : effects)
        y = createContent(effect.name,
                          "+" + std::to_string(std::lround(effect.value)) + (effect.show == 0 ? "%" : ""), y);

    const float titleHeight = m_sprTitleBG->getContentSize().height;
    const float width = m_nodeList->getContentSize().width;
    // Rows that end at 90 under a title 40 high put the title's middle at 110 and make the cell
    // 130 high.
    m_sprTitleBG->setPositionY(y + titleHeight / 2);
    m_nameText->setPositionY(y + titleHeight / 2);
    m_nodeList->setContentSize({width, y});
    setContentSize({width, y + titleHeight});
    // Hidden until delaySacle has stretched it, so that it isn't seen at its unfitted size.
    m_sprTitleBG->setVisible(false);
    return true;
}

bool PlayerEffectCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_sprTitleBG, m_nameText, m_nodeList);
}

float PlayerEffectCell::createContent(const std::string& name, const std::string& value, float y)
{
    // Without the list node no row is made and y comes back unchanged.
    if (!m_nodeList)
        return y;
    CCLabelQJ* nameLabel = addReportLabel(m_nodeList, name, byScreen(20, 40), {0, 0.5f}, {});
    nameLabel->setAlignment(HorizontalAlignment::left);
    // The height of 0 lets a long name wrap onto further lines. The shown height depends on this
    // width, so it is measured afterwards.
    nameLabel->setDimensions(Size(byScreen(210, 500), 0));
    const float height = nameLabel->getShownSize().height;
    // The label is anchored at half its height, so its middle goes half a height above y. A name
    // 24 high at y = 29 has its middle at 41, and with a gap of 5 the next row begins at 58.
    nameLabel->setPosition(byScreen(20, 30), y + height / 2);

    CCLabelQJ* valueLabel = addReportLabel(m_nodeList, value, byScreen(20, 40), {1, 0.5f},
                                           Point(byScreen(280, 620), y + height / 2));
    valueLabel->setAlignment(HorizontalAlignment::right);
    valueLabel->setDimensions(Size(byScreen(120, 240), 0));
    return y + height + byScreen(5, 10);
}

void PlayerEffectCell::delaySacle(float /*seconds*/)
{
    spanHalfWindow(m_sprTitleBG);
    m_sprTitleBG->setVisible(true);
}

// A side of the monsters' attack

MonsterInfoCell* MonsterInfoCell::create(MailInfo* mail, BattleSide side)
{
    return createWith<MonsterInfoCell>(&MonsterInfoCell::init, mail, side);
}

bool MonsterInfoCell::init(MailInfo* mail, BattleSide side)
{
    loadLayout(this, "BattleMonsterInfoCell");
    const ValueDict* user = battleUser(mail, side);
    m_pointId = user->getInt("pointId");
    m_posText->setString(coordinatesText("105521", WorldController::getPointByIndex(m_pointId)));
    showPicture(user);
    if (side == BattleSide::attacker)
        showMonsters(mail);
    else
        showDefender(mail);
    return true;
}

bool MonsterInfoCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_title, m_posText, m_txt1, m_txt2, m_txt3, m_txtv1, m_txtv2, m_txtv3, m_txtTip, m_bg,
                 m_picNode, m_posBG);
}

void MonsterInfoCell::showPicture(const ValueDict* user)
{
    const std::string uid = user->getText("uid");
    // A player gets a portrait and is done; what follows draws a monster on a coloured ground with
    // a ring.
    if (!user->getBool("monster"))
    {
        m_picNode->addChild(CCCommonUtils::setSpriteMaxSize(createPortrait(user->getText("pic")), 90));
        addCustomPortrait(m_picNode, uid, user->getInt("picVer"), 90);
        return;
    }
    const std::string look = CCCommonUtils::getPropById(uid, "monster");
    // Two looks give quality 0 and 1, any other gives 3. Quality 3 takes ring picture 1, the other
    // two take ring picture 3.
    const int quality = look == "vudovide_1" ? 0 : look == "vudovide_2" ? 1 : 3;
    Sprite* ring =
        CCLoadSprite::createSprite(CCCommonUtils::format("Activty_icon_BG%d.png", quality == 3 ? 1 : 3));
    Sprite* ground = CCLoadSprite::createSprite(CCCommonUtils::getToolBgByColor(quality));
    m_picNode->addChild(CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(monsterPicture), 90));
    m_picNode->addChild(CCCommonUtils::setSpriteMaxSize(ring, 92, true));
    // The negative order puts the ground behind the picture and the ring, although it is added
    // last.
    m_picNode->addChild(CCCommonUtils::setSpriteMaxSize(ground, 90, true), -100);
}

void MonsterInfoCell::showMonsters(const MailInfo* mail)
{
    // Failed attempts add a second line to the tip, and the background is made taller to hold it.
    const bool hasFailed = mail->failTimes > 0;
    std::string tip = localText("133093", {std::to_string(mail->winPercent) + "%"});
    if (hasFailed)
        tip += "\n" + localText("133057", {std::to_string(mail->failTimes)});
    m_txtTip->setString(tip);
    m_bg->setContentSize(Size(byScreen(624, 1420), hasFailed ? byScreen(230, 460) : byScreen(200, 400)));

    const long total = troopsOf(mail->atkReport);
    const long dead = sumOf(mail->atkReport, "dead");
    m_txt1->setString(localText("133096"));
    m_txt2->setString(localText("133097"));
    m_txt3->setString(localText("133098"));
    m_txtv1->setString(CC_CMDITOAL(total));
    m_txtv2->setString(CC_CMDITOAL(dead));
    // The cast keeps the fraction: 250 dead of 1000 give 0.25, where whole numbers would give 0. A
    // report without troops divides by 1.
    m_txtv3->setString(CC_ITOA_Percent(static_cast<double>(dead) / std::max(1L, total)));

    const std::string name = mail->atkUser ? CCCommonUtils::getNameById(mail->atkUser->getText("uid")) : "";
    m_title->setString(name + "  " + localText("102272", {std::to_string(mail->monsterLevel)}));
}

void MonsterInfoCell::showDefender(const MailInfo* mail)
{
    m_txt1->setString(localText("133101"));
    m_txt2->setString(localText("105545"));
    m_txt3->setString(localText("105544"));
    // Widened to long before the sign is turned, so the negation is done in that type.
    m_txtv1->setString(CC_CMDITOAL(-static_cast<long>(mail->defPowerLost)));
    m_txtv2->setString(CC_CMDITOAL(sumOf(mail->defReport, "hurt")));
    m_txtv3->setString(CC_CMDITOAL(sumOf(mail->defReport, "dead")));
    // Without a record of the defender the title stays as the layout has it.
    if (mail->defUser)
        m_title->setString(plainLine(mail->defUser->getText("name")));
}

bool MonsterInfoCell::cellTouch(Touch* touch)
{
    // A tap elsewhere is reported back as not handled, so the caller can still use it.
    if (!isTouchInside(m_posBG, touch))
        return false;
    goToReportTile(m_pointId, WorldController::getPointByIndex(m_pointId));
    return true;
}
