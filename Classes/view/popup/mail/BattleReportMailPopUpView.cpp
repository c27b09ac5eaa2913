/*
 * Turns one battle mail into a scrolling report and into the chat message that shares it. init
 * settles whose eyes the battle is seen through, m_viewerUid, and then starts showing the mail;
 * victory or defeat, the names in the header and the side drawn on the left all follow from that
 * id. refreshView picks the sections by battleType, msReport and hasDetails. The sections are
 * stacked with two running values: m_layoutY, the position of the next section, and m_totalHeight,
 * which showBody receives once they have all been added.
 */
#include "view/popup/mail/BattleReportMailPopUpView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/CountryChatCommand.h"
#include "controller/ActivityController.h"
#include "controller/GeneralManager.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/draw/NineSprite.h"
#include "model/GlobalData.h"
#include "model/MailInfo.h"
#include "model/NameAndPortrait.h"
#include "view/popup/mail/MailBattleDetailView.h"
#include "view/popup/mail/ReportParts.h"
#include "view/popup/mail/ReportSectionCells.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <climits>
#include <map>

namespace
{
// Kinds of battle
constexpr int atOwnCity = 3;
constexpr int againstMonsters = 6;
// A battle of this kind gets no rewards section, even if its mail carries rewards.
constexpr int withoutLoot = 7;

constexpr int battleReportPost = 4; // the kind of its line in the chat

// A null list counts as an empty one, so the helper lists of a mail can be passed without a check.
bool lists(const ValueArray* uids, const std::string& uid)
{
    for (int i = 0; uids && i < uids->count(); ++i)
        if (uids->getText(i) == uid)
            return true;
    return false;
}

/** By effect id; a later value replaces an earlier one. */
std::map<int, int> effectValues(const ValueArray* groups)
{
    std::map<int, int> values;
    // Entries that are not text, or whose number is not above zero, are skipped. The value is
    // capped at INT_MAX before the cast, because converting a larger floating-point number to int
    // is undefined.
    for (const ValueDict* group : recordsOf(groups))
        for (const ValueDict::Entry& entry : *group)
            if (const auto* text = dynamic_cast<BoxedText*>(entry.value); text && text->floatValue() > 0)
                values[wholeOf(entry.key)] = static_cast<int>(std::min<double>(text->floatValue(), INT_MAX));
    return values;
}

// Adds up the values of the effects named in a text such as "101;5|102". Of each piece only the
// part before the semicolon counts, so with the values 101 = 4 and 102 = 7 the sum is 11. Ids
// without a value add nothing, and an id named twice is added twice. The sum is a long long
// because each value may be as large as INT_MAX.
long long sumOfEffects(const std::string& effects, const std::map<int, int>& values)
{
    long long sum = 0;
    for (const std::string& piece : CCCommonUtils::splitString(effects, "|"))
    {
        // Without a semicolon find gives npos, and substr then keeps the whole piece.
        const std::string id = piece.substr(0, piece.find(';'));
        if (id.find_first_not_of("1234567890") != std::string::npos)
            LOG_INFO("effect is string, not integer!");
        else if (const auto value = values.find(wholeOf(id)); value != values.end())
            sum += value->second;
    }
    return sum;
}
} // namespace

BattleReportMailPopUpView* BattleReportMailPopUpView::create(MailInfo* mail)
{
    return createWith<BattleReportMailPopUpView>(&BattleReportMailPopUpView::init, mail);
}

bool BattleReportMailPopUpView::init(MailInfo* mail)
{
    if (!initReader(mail, "BattleReportMailCCB"))
        return false;
    useSheets(this, isShared() ? std::vector{105, 500, 6, 8} : std::vector{105, 500},
              {CCLoadSpriteType::goods});
    layOutFrame();
    m_scrollView->setTouchPriority(3);
    m_totalNode->setPositionY(getContentSize().height);
    // The hint starts outside the layout; addHint puts it into a section of its own for the
    // reports that need it.
    m_failNode->removeFromParent();
    // refreshView adds to this start value and does not reset it, so it has to be set before
    // showOrFetch.
    m_totalHeight = byScreen(340, 630);
    // Whoever opens a shared report need not have fought in the battle, so it is told from the
    // side of the one who shared it. The id must be known before the body is built.
    m_viewerUid = isShared() ? mail->reportOwnerUid : player().uid;
    showOrFetch();
    return true;
}

bool BattleReportMailPopUpView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // The base class is asked first; the members listed here are tried if it does not take the
    // name.
    return ReportReader::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node)
               .MEMBERS(m_totalNode, m_upTitle, m_mailTitle, m_attackText, m_failNode, m_hintText, m_hintBG)
               .hides("m_firstNode");
}

void BattleReportMailPopUpView::onEnter()
{
    ReportReader::onEnter();
    showTitle();
}

// The viewer's side

bool BattleReportMailPopUpView::hasDetails() const
{
    // Battles against monsters count as detailed even without atkGen, so viewerIsAttacker still
    // compares the ids for them.
    return m_mail->atkGen || m_mail->battleType == againstMonsters;
}

std::string BattleReportMailPopUpView::uidOf(BattleSide side) const
{
    return battleUser(m_mail, side)->getText("uid");
}

bool BattleReportMailPopUpView::viewerIsAttacker() const
{
    // The viewer attacked if he led the attack or helped in it. A report without details is also
    // treated as the attacker's, whoever the viewer is.
    return uidOf(BattleSide::attacker) == m_viewerUid || lists(m_mail->atkHelper, m_viewerUid) ||
           !hasDetails();
}

BattleReportMailPopUpView::Result BattleReportMailPopUpView::getReportResult() const
{
    if (m_mail->winner.empty())
        return Result::draw;
    // Helpers share the result of their leader. If the winner is "7" and the viewer "9" is among
    // the attacker's helpers, the leader is "7" and the viewer has won too.
    const std::string leader = uidOf(viewerIsAttacker() ? BattleSide::attacker : BattleSide::defender);
    return m_mail->winner == m_viewerUid || m_mail->winner == leader ? Result::victory : Result::defeat;
}

std::string BattleReportMailPopUpView::playerName(BattleSide side) const
{
    const ValueDict* user = battleUser(m_mail, side);
    return plainLine(nameWithAlliance(user->getText("alliance"), user->getText("name")));
}

// The checks go from special to general: monsters and npcs by their id, then a rally, then another
// player's name, and last the viewer himself, who is mostly told of in general words instead of by
// name.
std::string BattleReportMailPopUpView::headerName(BattleSide side) const
{
    const bool isAttacker = side == BattleSide::attacker;
    const ValueDict* user = battleUser(m_mail, side);
    if (isAttacker && user->getBool("monster"))
        return CCCommonUtils::getNameById(uidOf(side));
    if (!isAttacker && !user->getText("npcId").empty())
        return CCCommonUtils::getNameById(user->getText("npcId"));
    // If the rally text comes out empty, the side is named like one that fights alone.
    if (isAttacker ? m_mail->atkAlliance : m_mail->defAlliance)
        if (std::string rally = textWithNames("105595", {playerName(side)}); !rally.empty())
            return rally;

    if (uidOf(side) != m_viewerUid)
        return playerName(side);
    if (isAttacker)
        return localText("102187");
    // From here on the viewer is the defender. His own name is used if he is the attacker as well,
    // since the other side already has the general words, and also against monsters.
    if (uidOf(BattleSide::attacker) == m_viewerUid || m_mail->battleType == againstMonsters)
        return playerName(side);
    return localText(m_mail->battleType == atOwnCity ? "108678" : "102187");
}

std::vector<BattleReportWarEffect> BattleReportMailPopUpView::generateWarEff(BattleSide side) const
{
    const bool isAttacker = side == BattleSide::attacker;
    const ValueArray* groups = isAttacker ? m_mail->atkWarEffect : m_mail->dfWarEffect;
    if (!groups)
        return {};
    // The values are collected by effect id first, as one attribute below may draw on several
    // effects.
    const std::map<int, int> values = effectValues(groups);
    std::vector<BattleReportWarEffect> effects;
    for (const auto& [id, attribute] : GeneralManager::getInstance()->m_lordDetails)
    {
        // An attribute has to be meant for mails and for this side; one that serves both attack
        // and defence can appear on both sides.
        if (!attribute.inMail || !(isAttacker ? attribute.attack : attribute.defend))
            continue;
        const long long sum = sumOfEffects(attribute.effect, values);
        if (sum <= 0)
            continue;
        if (const std::string name = localText(attribute.name); name.empty())
            LOG_INFO("effect name is empty!");
        else
            effects.push_back({name, static_cast<float>(sum), attribute.show, attribute.mailOrder});
    }
    // The highest mail_order comes first. Attributes of equal order keep the sequence of
    // m_lordDetails, because the sort is stable.
    std::ranges::stable_sort(effects, std::greater(), &BattleReportWarEffect::mail_order);
    return effects;
}

// The body

void BattleReportMailPopUpView::refreshView()
{
    showHeader();
    // This has to follow showHeader: in a shared report it replaces the place that showHeader has
    // just written into m_mailTitle.
    showTitle();
    const bool isMonsterBattle = m_mail->battleType == againstMonsters;
    const bool isSiege = m_mail->msReport == 1;
    if (m_mail->ckfWarInfo)
        handleLianShengInfo();
    // Monster battles show just the two monster cells, and a report without details just a hint.
    // With msReport 1 nothing is added here. Other reports get both sides and the detail button,
    // below either the shield hint or the rewards. The war section above can come before any of
    // these.
    if (isMonsterBattle)
    {
        addMonsterAndUserInfo();
    }
    else if (!isSiege && !hasDetails())
    {
        m_totalHeight += addHint("105535", false) - 30;
    }
    else if (!isSiege)
    {
        if (m_mail->isResourceShieldState)
        {
            m_totalHeight += addHint("103765", true);
            m_layoutY -= byScreen(25, 50);
        }
        else if (m_mail->battleType != withoutLoot)
        {
            addRewards();
        }
        addSides();
        addDetailButton();
    }

    if (isShared())
        hideSaveAndDelete();
    m_shareBtn->setVisible(player().isInAlliance() && !isShared() && !isMonsterBattle && !isSiege);
    // This comes last, since m_totalHeight is complete once the sections have added their shares.
    showBody(m_totalHeight);
}

void BattleReportMailPopUpView::showHeader()
{
    const Result result = getReportResult();
    m_upTitle->setString(localText(result == Result::victory  ? "105117"
                                   : result == Result::defeat ? "105118"
                                                              : "105549"));
    // A draw has the same colour as a victory.
    m_upTitle->setColor(result == Result::defeat ? Color3B{221, 0, 0} : Color3B{255, 201, 0});
    if (m_mail->msReport == 1)
        return;
    m_mailTitle->setString(coordinatesText("105518", m_mail->warPoint));
    m_attackText->setString(
        textWithNames("105547", {headerName(BattleSide::attacker), headerName(BattleSide::defender)}));
}

void BattleReportMailPopUpView::showTitle()
{
    // An ordinary report of the player's own matches neither case and keeps the titles it has.
    if (isShared())
    {
        m_mailTitle->setString(localText("115281"));
        setTitleName(localText("115281"));
    }
    else if (m_mail->msReport == 1)
    {
        setTitleName(localText("133053"));
    }
}

int BattleReportMailPopUpView::addHint(const std::string& textId, bool isShield)
{
    // Without the node from the layout there is nothing to place, and the height given back is 0.
    if (!m_failNode)
        return 0;
    m_hintText->setColor(reportTextColor);
    m_hintText->setString(localText(textId));
    // The text has to be set before this call, which measures it, and the ground's height may be
    // read only afterwards, as the call can change it.
    autoResizeHintNode();

    const float ground = m_hintBG->getContentSize().height;
    // On a phone a ground of 100 gives 160. On a tablet it is counted at its drawn size: doubled
    // it gives 320, while the shield hint takes the factor from the node's own scale.
    const int height =
        static_cast<int>(isHD() ? ground * (isShield ? m_hintBG->getScaleY() : 2) + 120 : ground + 60);
    DetectBgCell* section = DetectBgCell::create("");
    section->setBgHeight(height);
    placeSection(section, height, isShield ? 0 : byScreen(0, 30));
    section->setPositionY(m_layoutY - 10);
    section->m_kuangbg->setVisible(false);
    section->m_titleBG->setVisible(false);
    section->addChild(m_failNode);
    m_failNode->setPosition(byScreen(310, 710), isHD() && !isShield ? ground + 18 : height / 2);
    return height;
}

/** On a tablet the ground is drawn at twice its size. */
void BattleReportMailPopUpView::autoResizeHintNode()
{
    const float text = m_hintText->getContentSize().height;
    const Size ground = m_hintBG->getContentSize();
    const float scale = byScreen(1, 2);
    const float margin = byScreen(40, 60);
    // The ground grows for a long text but does not shrink for a short one. On a phone, a ground
    // of 50 with a text of 30 lacks 20 after the margin of 40, so it becomes 70 high. The size is
    // divided by the scale because drawing multiplies it again. The cast drops fractions, so a
    // shortage of less than one unit changes nothing.
    if (static_cast<int>(scale * ground.height - margin - text) < 0)
        m_hintBG->setPreferredSize({ground.width / scale, (text + margin) / scale});
}

/** The run of victories in a war between kingdoms. */
void BattleReportMailPopUpView::handleLianShengInfo()
{
    DetectBgCell* section = DetectBgCell::create(localText("138116"));
    section->setBgHeight(section->getBgCellHeight() + byScreen(80, 146));
    placeSection(section, section->getBgCellHeight() + byScreen(10, 20));
    m_totalHeight += 40 + section->getBgCellHeight();
    section->addPaperToBody();

    const ValueDict* war = m_mail->ckfWarInfo;
    const auto addLine = [section](const std::string& text, int font, int y) {
        return addReportLabel(section->m_bg, text, font, {0, 0.5f}, Point(byScreen(30, 60), y),
                              rewardNameColor);
    };

    CCLabelQJ* seat =
        addLine(localText("138117", {war->getText("shengdian")}), byScreen(20, 44), byScreen(145, 290));
    // The width is fixed and the height left open, so a long text wraps. The lines below are
    // therefore placed by the size it really has.
    seat->setDimensions(Size(byScreen(530, 1360), 0));
    seat->setVisible(ActivityController::getInstance()->checkShengDianOpen());

    const int scoreY = static_cast<int>(byScreen(147, 292) - seat->getShownSize().height) - byScreen(5, 10);
    const CCLabelQJ* score = addLine(localText("138118", {war->getText("score")}), byScreen(20, 44), scoreY);

    std::string streak;
    // A victory won by the defender has a text without figures; one won by the attacker tells the
    // run and the points added. After a defeat or a draw the run is mentioned if it was above
    // zero, and otherwise the line stays empty.
    if (getReportResult() == Result::victory)
        streak = uidOf(BattleSide::defender) == m_mail->winner
                     ? localText("138154")
                     : localText("138119", {war->getText("winNum"), war->getText("addScore")});
    else if (war->getInt("winNum") > 0)
        streak = localText("138120", {war->getText("winNum")});
    addLine(streak, 20, static_cast<int>(scoreY - score->getShownSize().height) - byScreen(5, 10));
}

void BattleReportMailPopUpView::addRewards()
{
    // A missing list and an empty one are treated alike: no section, and both running values stay
    // as they are.
    const int count = m_mail->reward ? m_mail->reward->count() : 0;
    if (count == 0)
        return;
    const int step = byScreen(40, 80);
    DetectBgCell* section = DetectBgCell::create(localText("104904"));
    // The section's own height is reckoned for two rewards. On a phone five rewards add 3 * 40 =
    // 120, and a single one takes 40 away.
    section->setBgHeight(section->getBgCellHeight() + (count - 2) * step);
    placeSection(section, section->getBgCellHeight() + 10, byScreen(0, 30));
    m_totalHeight += 40 + section->getBgCellHeight();
    for (int i = 0; i < count; ++i)
    {
        const ValueDict* reward = CCCommonUtils::castDict(m_mail->reward->get(i));
        Node* line = DetectRewardPreviewCell::create(reward->getInt("t"), reward->getInt("v"), 0);
        // The first reward is the lowest line: three of them stand at 40, 80 and 120 on a phone. A
        // single one is set a little higher, at 60.
        line->setPosition(60, count == 1 ? byScreen(60, 105) : i * step + byScreen(40, 65));
        section->m_bg->addChild(line);
    }
    m_layoutY -= byScreen(15, 30);
}

void BattleReportMailPopUpView::addSides()
{
    // The viewer's side goes to the left, whether he attacked or defended.
    const BattleSide left = viewerIsAttacker() ? BattleSide::attacker : BattleSide::defender;
    const BattleSide right = viewerIsAttacker() ? BattleSide::defender : BattleSide::attacker;
    const int middle = static_cast<int>(m_listContainer->getContentSize().width / 2);
    // The left cell must be added first, because it makes the room that the right one shares.
    addUserInfo(0, left);
    addUserInfo(middle, right);
    // Both effect cells hang from the same m_layoutY, so the taller one decides and the position
    // moves once, after both. Heights of 120 and 200 add 215 to the total and lower the position
    // by 230.
    if (const int height = std::max({addUserEffect(0, left), addUserEffect(middle, right)}); height > 0)
    {
        m_totalHeight += height + 15;
        m_layoutY -= height + 30;
    }
}

void BattleReportMailPopUpView::addUserInfo(int x, BattleSide side)
{
    PlayerInfoCell* cell = PlayerInfoCell::create(m_mail, side);
    const bool isLeft = x == 0;
    // Only the left cell changes the running values; if the right one did so too, it would land
    // below its neighbour instead of beside it. A cell 300 high adds 315 to the total and lowers
    // the position by 285.
    if (isLeft)
    {
        const int height = static_cast<int>(cell->getContentSize().height);
        m_totalHeight += height + 15;
        m_layoutY += 15 - height;
    }
    placeSection(cell, 0, x + byScreen(8, 28));
    cell->setTitleBackScale(isLeft ? 'l' : 'r');
}

int BattleReportMailPopUpView::addUserEffect(int x, BattleSide side)
{
    const std::vector<BattleReportWarEffect> effects = generateWarEff(side);
    // A side without effects gets no cell, and its 0 lets the other side's height decide in
    // addSides.
    if (effects.empty())
        return 0;
    PlayerEffectCell* cell = PlayerEffectCell::create(effects);
    const int height = static_cast<int>(cell->getContentSize().height);
    cell->setPosition(x + byScreen(0, 28), m_layoutY - 20 - height);
    m_contentNode->addChild(cell);
    cell->setTitleBackScale(x == 0 ? 'l' : 'r');
    return height;
}

void BattleReportMailPopUpView::addDetailButton()
{
    const int height = byScreen(64, 128);
    Button* button = Button::create(CCLoadSprite::createScale9Sprite("Mail_btn04.png"));
    button->setPreferredSize(Size(byScreen(300, 600), height));
    if (isHD())
        for (const unsigned state : {ControlState::normal, ControlState::highlighted, ControlState::disabled})
            button->setTitleFontSizeForState(44, state);
    button->addTargetWithActionForControlEvents(this, &BattleReportMailPopUpView::onBattleDetailClick,
                                                ControlEvent::touchUpInside);
    CCCommonUtils::setButtonTitle(button, localText("114114"));
    // The button's height is used up in two halves around the placing: on a phone 30 + 32 before
    // it and another 32 after it.
    placeSection(button, 30 + height / 2, byScreen(320, 740));
    m_layoutY -= height / 2;
    m_totalHeight += byScreen(74, 190);
}

void BattleReportMailPopUpView::addMonsterAndUserInfo()
{
    const int x = byScreen(0, 30);
    // Failed attempts make the defender's cell taller, by 10 on a phone and 20 on a tablet; the
    // same figure goes into the total below.
    const int monsters = m_mail->failTimes > 0 ? byScreen(275, 580) : byScreen(265, 560);
    placeSection(MonsterInfoCell::create(m_mail, BattleSide::attacker), byScreen(300, 675), x);
    placeSection(MonsterInfoCell::create(m_mail, BattleSide::defender), monsters, x);
    m_totalHeight += monsters + byScreen(184, 398);
    m_layoutY -= byScreen(184, 398);
}

// Handlers

bool BattleReportMailPopUpView::tapSection(Node* section, Touch* touch)
{
    // A touch inside a player's cell counts as handled whatever the cell does with it, whereas a
    // monster cell decides for itself. Sections of other types fail both casts and give false.
    if (auto* side = dynamic_cast<PlayerInfoCell*>(section); side && isTouchInside(side, touch))
    {
        side->cellTouch(touch);
        return true;
    }
    auto* monsters = dynamic_cast<MonsterInfoCell*>(section);
    return monsters && monsters->cellTouch(touch);
}

void BattleReportMailPopUpView::onBattleDetailClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (auto* details = MailBattleDetailView::create(m_mail))
        openPopup(details);
}

CommandBase* BattleReportMailPopUpView::createShare()
{
    const Result result = getReportResult();
    // After a defeat the viewer counts as an attacker unless he led or helped the defence; for
    // other results viewerIsAttacker decides. This picks both the wording and whose name is given
    // as the opponent.
    const bool attacked = result == Result::defeat ? !lists(m_mail->defHelper, m_viewerUid) &&
                                                         uidOf(BattleSide::defender) != m_viewerUid
                                                   : viewerIsAttacker();
    // These are the texts for a defeat; a victory or a draw replaces them below.
    const char* textId = attacked ? "115278" : "115280";
    if (result == Result::victory)
        textId = attacked ? "115277" : "115279";
    else if (result == Result::draw)
        textId = attacked ? "115283" : "115284";

    const std::string opponent = playerName(attacked ? BattleSide::defender : BattleSide::attacker);
    ValueArray* arguments = ValueArray::create();
    arguments->add(opponent);
    // The message carries the finished text as well as the text's id with its argument, so the
    // same opponent is put into both.
    auto* command = new CountryChatCommand("al.msg", textWithNames(textId, {opponent}), battleReportPost, "",
                                           textId, arguments);
    command->putParam("reportUid", m_mail->uid);
    command->putParam("reportLang", textId);
    return command;
}
