/*
 * Draws the sea monster's place in the city and runs its hunt as a set of states over the data in
 * SeaMonsterController. Notices and timers lead to changeSeaMonster, where chooseState derives
 * m_state from the data before ships, names and parts are redrawn. In a fight attackOne throws a
 * volley and attackOneEnd lowers the health; once a reward is there, die, runDeadEnd and
 * runDeadEnd2 play the end and leave the reward box. Taps are answered according to the same
 * m_state. The controller is shared, and this code also writes to it.
 */
#include "scene/cropscene/SeaMonsterCCB.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/CCShake.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/QJSkeletonAnimation.h"
#include "Net/LogInData.h"
#include "Net/command/CountryChatCommand.h"
#include "Net/command/SeaMonsterCommands.h"
#include "controller/LocalController.h"
#include "controller/SeaMonsterController.h"
#include "controller/SoundController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/ServerTime.h"
#include "scene/world/RockSeaMonsterAni.h"
#include "view/popup/alliance/JoinAllianceView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/monsters/HunterPortrait.h"
#include "view/popup/monsters/SeaMonsterView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Particles.h"
#include "view/shapes/QualityColor.h"

#include <algorithm>
#include <cmath>

namespace
{
// Seconds between two volleys, and also the factor that turns m_attackRate into the damage of one
// volley. Using one constant for both keeps the loss per second the same when the interval is
// changed.
constexpr float volleyInterval = 3.33f;
constexpr uint8_t freeShip = 100;
constexpr uint8_t takenShip = 255;

SeaMonsterController* monsters()
{
    return SeaMonsterController::getInstance();
}

bool isInAlliance()
{
    return player().isInAlliance();
}

bool areAttemptsUsedUp()
{
    return monsters()->m_krakenCnt >= monsters()->m_krakenMaxCnt;
}

bool isOwnMonsterAttacked()
{
    return !monsters()->m_curUuid.empty() && monsters()->m_curState == SeaMonsterController::attacked;
}

// Zero or less means that there is nothing left to wait for; callers test for more than 0.
int secondsToNextHunt()
{
    return secondsUntil(monsters()->m_nextTime);
}

/** Within that distance of 0, exclusive of its end. */
float scatter(int distance)
{
    // scatter(3) gives whole numbers from -3 to 2: the remainder by 6 is 0 to 5, less 3. The
    // distance must be above 0, as a remainder by zero is undefined.
    return static_cast<float>(lrand48() % (2 * distance) - distance);
}
} // namespace

SeaMonsterCCB* SeaMonsterCCB::create()
{
    return createWith<SeaMonsterCCB>(&SeaMonsterCCB::initSeaMonsterCCB);
}

bool SeaMonsterCCB::initSeaMonsterCCB()
{
    const auto loadSheets = [](bool load)
    {
        CCLoadSprite::doResourceByCommonIndex(8, load);
        CCLoadSprite::doResourceByImperialIndex(1, load);
    };
    loadSheets(true);
    // The inner lambda is captured by copy, because the local one is gone once this function has
    // returned.
    setCleanFunction([loadSheets] { loadSheets(false); });
    CCBLoadFile("picSeaMonster", this, this);
    // This has to follow CCBLoadFile, which fills m_ships through onAssignCCBMemberVariable.
    // Hidden and at opacity 0 is the state from which updateChuanNum fades a ship in.
    for (Ship& ship : m_ships)
    {
        ship.rocks = Node::create();
        ship.rocks->setScale(2);
        ship.node->addChild(ship.rocks);
        ship.node->setVisible(false);
        ship.sprite->setOpacity(0);
    }
    addMonster();
    if (isInAlliance())
        (new SeaMonsterOpenPanelCommand)->sendAndRelease();
    else
        (new SeaMonsterOneInfoCommand)->sendAndRelease();
    // The first choice of a state comes 0.1 seconds after the request, whether or not an answer is
    // there. Later data takes effect through the notices observed below.
    scheduleOnce(&SeaMonsterCCB::initSeaMonsterState, 0.1f);
    schedule(&SeaMonsterCCB::updateTime, 1);
    observeOnStage(this, SeaMonsterController::change, &SeaMonsterCCB::changeSeaMonster);
    observeOnStage(this, SeaMonsterController::refreshList, &SeaMonsterCCB::refreshList);
    observeOnStage(this, LogInData::renewed, &SeaMonsterCCB::changeSeaMonster);
    return true;
}

// Needs m_seaMonsterNode from the layout. Below that node m_damageSp is drawn first at -1, then
// the skeleton at 0 and the glow at 100. The waves hang on this node instead, since they are shown
// in the very states in which m_seaMonsterNode is hidden.
void SeaMonsterCCB::addMonster()
{
    m_waveNode = Node::create();
    m_waveNode->setVisible(false);
    addChild(m_waveNode, -1);
    CCBLoadFile("haiguai_bolang", m_waveNode, m_waveNode);

    m_glowNode = Node::create();
    m_glowNode->setPositionY(30);
    m_seaMonsterNode->addChild(m_glowNode, 100);
    addParticles(m_glowNode, "BaoZangGlow_", 2);

    m_damageSp = CCLoadSprite::createSprite("SW_bing_08.png");
    m_damageSp->setScale(5);
    m_damageSp->setCascadeOpacityEnabled(true);
    m_damageSp->setOpacity(0);
    m_damageSp->setPositionY(100);
    m_seaMonsterNode->addChild(m_damageSp, -1);

    m_seaMonsterSpine = autoreleased(
        new QJSkeletonAnimation("Spine/Imperial/SeaMonster_1.json", "Imperial/SeaMonster_1.atlas", 1));
    m_seaMonsterNode->addChild(m_seaMonsterSpine);
    m_seaMonsterSpine->setAnimation(0, "daiji", true);
}

bool SeaMonsterCCB::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // The names must match those in the layout. Only m_seaMonsterNameNode may be missing: its
    // users test for it, while the others are used without a test.
    return bindMembers(this, target, name, node)
        .asFamily("m_chuanNode0", m_ships, &Ship::node)
        .asFamily("m_chuanSp0", m_ships, &Ship::sprite)
        .asFamily("m_nameLabel0", m_ships, &Ship::nameLabel)
        .asFamily("m_iconNode0", m_ships, &Ship::iconNode)
        .asFamily("m_touchChuan0", m_ships, &Ship::touchArea)
        .MEMBERS(m_touchNode, m_seaMonsterNode, m_cdTimeNode, m_cdTimeLabel, m_chuanAllNode, m_barNode,
                 m_barBg, m_barSp, m_rewardBox, m_xueLabel, m_touchMain, m_seaMonsterNameNode,
                 m_seaMonsterNameLabel);
}

// What there is to see

void SeaMonsterCCB::idle()
{
    playTimeline("loop");
    m_seaMonsterSpine->setAnimation(0, "daiji", true);
}

// Clears the controller's own record, so isOwnMonsterAttacked is false from then on and no later
// notice can start the fight again from old data.
void SeaMonsterCCB::forgetOwnMonster()
{
    monsters()->m_curUuid.clear();
    monsters()->m_curState = 0;
}

void SeaMonsterCCB::coolDown()
{
    // The state lasts until updateCDTime finds no seconds left, so the two lines belong together:
    // without the timer nothing would count down or end the wait by itself.
    m_state = coolingDown;
    schedule(&SeaMonsterCCB::updateCDTime, 0.2f);
}

// Chooses the state from scratch, without regard to the one before, where chooseState handles
// changes. The order of the tests matters: a waiting reward comes before a fight, and a fight
// before used-up attempts or a wait.
void SeaMonsterCCB::initSeaMonsterState(float /*seconds*/)
{
    m_state = open;
    if (!isInAlliance())
    {
        m_state = noAlliance;
        idle();
        forgetOwnMonster();
    }
    else if (monsters()->m_rewardId != 0)
    {
        m_state = rewardWaits;
        playTimeline("reward");
        m_seaMonsterSpine->setVisible(false);
    }
    else if (isOwnMonsterAttacked())
        startFight();
    else
    {
        idle();
        m_damageSp->setOpacity(0);
        m_cdTime = secondsToNextHunt();
        if (areAttemptsUsedUp())
            m_state = usedUp;
        else if (m_cdTime > 0)
            coolDown();
    }
    changeSeaMonster();
}

// The order counts: chooseState reads m_cdTime, and showState reads the m_state that chooseState
// has set. While the monster is dying all notices are ignored, which keeps its animation going;
// runDeadEnd2 calls this again and catches up.
void SeaMonsterCCB::changeSeaMonster(RefObject* /*object*/)
{
    if (m_state == dying)
        return;
    m_cdTime = secondsToNextHunt();
    chooseState();
    updateChuanNum();
    upadteUserName();
    showState();
    m_cdTimeLabel->setString(CC_SECTOA(static_cast<int>(m_cdTime)));
    if (!m_seaMonsterNameNode)
        return;
    const std::string& name = monsters()->m_curName; // none while there is nothing to hunt
    m_seaMonsterNameLabel->setString(name.empty() ? "" : localText(name));
    m_seaMonsterNameLabel->setColor(strongColorOf(monsters()->m_curQuality));
}

// The first case that fits wins: no alliance, a reward already on show, a new reward, a fight,
// then everything else. Timelines are restarted mainly on a change of state, since this runs with
// each notice.
void SeaMonsterCCB::chooseState()
{
    if (!isInAlliance())
    {
        if (m_state == noAlliance)
            return;
        m_state = noAlliance;
        idle();
        forgetOwnMonster();
    }
    else if (m_state == rewardWaits)
    {
        if (monsters()->m_rewardId != 0)
            return;
        // The reward has been collected, so the next state depends on what is left: used-up
        // attempts win over a wait, and open is what remains when neither applies.
        m_state = open;
        if (areAttemptsUsedUp())
            m_state = usedUp;
        else if (m_cdTime > 0)
            coolDown();
        idle();
    }
    else if (monsters()->m_rewardId != 0)
    {
        if (m_state == attacking)
            return; // it falls with the next volley
        m_state = rewardWaits;
        playTimeline("reward");
    }
    else if (isOwnMonsterAttacked())
    {
        // A notice in the middle of a fight must not call startFight again, which would put the
        // health label and its count back to the start.
        if (m_state != attacking)
            startFight();
    }
    else
        becomeFree();
}

/** No fight, no reward. */
void SeaMonsterCCB::becomeFree()
{
    // With no attempts left there is no countdown, even if the next hunt also has a time to wait
    // for.
    if (areAttemptsUsedUp())
    {
        m_damageSp->setOpacity(0);
        m_state = usedUp;
        idle();
    }
    else if (m_cdTime > 0)
    {
        idle();
        coolDown();
    }
    else if (monsters()->m_curUuid.empty() ? m_state != open : m_state == noAlliance)
    {
        // Without an own monster any state but open ends here. With one that still waits for
        // hunters only noAlliance does, so further notices leave the idle timeline running.
        m_state = open;
        idle();
    }
}

void SeaMonsterCCB::showState()
{
    // The rows are in the order of the state numbers, so a new state needs its row at the same
    // place. There is none for dying: changeSeaMonster returns before it gets here in that state.
    static constexpr struct
    {
        bool ships, monster, cooldown, waves, nameplate;
    } looks[] = {
        {false, true, false, false, false}, // no alliance
        {true, true, false, false, true},   // open
        {true, true, false, false, true},   // attacking
        {true, true, false, false, false},  // a reward waits
        {false, false, true, true, false},  // cooling down
        {false, false, false, true, false}, // used up
    };
    const auto& look = looks[m_state];
    m_barNode->setVisible(m_state == attacking);
    m_chuanAllNode->setVisible(look.ships);
    m_seaMonsterNode->setVisible(look.monster);
    m_cdTimeNode->setVisible(look.cooldown);
    m_waveNode->setVisible(look.waves);
    m_glowNode->setVisible(m_state == rewardWaits);
    if (m_seaMonsterNameNode)
        m_seaMonsterNameNode->setVisible(look.nameplate);
    if (m_state != attacking)
        m_damageSp->setOpacity(0);
    // While a reward waits the skeleton is left alone. The row has monster set, because the box
    // and glow need to be seen, and applying it to the skeleton would undo the hiding done in
    // runDeadEnd2.
    if (m_state == rewardWaits)
        m_rewardBox->setColor(strongColorOf(monsters()->m_rewardQuality));
    else
        m_seaMonsterSpine->setVisible(look.monster);
}

/** The ships that the monster needs are faint until somebody has taken them. */
void SeaMonsterCCB::updateChuanNum()
{
    constexpr float fade = 0.8f;
    // Both counts come from the controller and serve as indices into m_ships, hence the limits.
    const int slots = std::clamp(monsters()->m_reqNum, 0, shipCount);
    const int hunters = std::clamp(monsters()->m_memberCount, 0, shipCount);
    // Only the difference to the last call is animated. If 2 ships were shown and 5 are needed,
    // ships 2, 3 and 4 fade in to 100 and the first two are not touched.
    for (int i = m_shownSlotCount; i < slots; ++i)
    {
        m_ships[i].node->stopAllActions(); // it may be about to hide
        m_ships[i].node->setVisible(true);
        m_ships[i].sprite->runAction(FadeTo::create(fade, freeShip));
    }
    for (int i = slots; i < m_shownSlotCount; ++i)
    {
        m_ships[i].sprite->runAction(FadeTo::create(fade, 0));
        // The node is hidden once the sprite has faded, as its label and icon do not fade with the
        // sprite. ccTouchBegan also goes by this visibility.
        m_ships[i].node->runAction(Sequence::create(DelayTime::create(fade), Hide::create()));
    }
    // Kept at 0 while a reward waits, so that the next call treats each needed ship as new.
    m_shownSlotCount = monsters()->m_rewardId != 0 ? 0 : slots;
    const auto fadeTo = [this](int ship, uint8_t opacity)
    {
        // A ship may just have begun to fade in to 100 above. When 3 are needed at once and 1
        // hunter is there, ship 0 gets both fades, and without the stop they would pull at the
        // same opacity.
        m_ships[ship].sprite->stopAllActions();
        m_ships[ship].sprite->runAction(FadeTo::create(fade, opacity));
    };
    for (int i = m_shownMemberCount; i < hunters; ++i)
        fadeTo(i, takenShip);
    for (int i = hunters; i < m_shownMemberCount; ++i)
        fadeTo(i, freeShip);
    m_shownMemberCount = hunters;
}

void SeaMonsterCCB::upadteUserName()
{
    const SeaMonsterInfo* listed = monsters()->getSeaMonsterInfoByIndex(monsters()->m_showIndex);
    const std::string& own = monsters()->m_curUuid;
    // The own monster comes first; without one it is the listed one on show. So uid differs from
    // own only when a listed monster fills in, and the text for the places is chosen by that.
    const std::string uid = own.empty() && listed ? listed->uid : own;
    for (int i = 0; i < shipCount; ++i)
    {
        const Ship& ship = m_ships[i];
        ship.nameLabel->setString(localText(uid == own ? "7100231" : "7100293"));
        ship.nameLabel->setColor({255, 255, 255});
        ship.nameLabel->setFontSize(24);
        // Places counted as taken keep their picture for now. The list below replaces it, and if
        // the list has no entry for this monster the old portraits stay.
        if (i < monsters()->m_memberCount)
            continue;
        ship.iconNode->removeAllChildren();
        ship.iconNode->addChild(CCLoadSprite::createSprite("com1001_jiahao.png"));
    }

    const auto shown = std::ranges::find(monsters()->m_seaMonsterList, uid, &SeaMonsterInfo::uid);
    if (shown == monsters()->m_seaMonsterList.end())
        return;
    const int hunters = std::min(static_cast<int>(shown->users.size()), shipCount);
    for (int i = 0; i < hunters; ++i)
    {
        const Ship& ship = m_ships[i];
        const SeaMonsterUser& hunter = shown->users[i];
        // One place for each portrait: a picture that comes late must not cover the next hunter's.
        Node* place = Node::create();
        ship.iconNode->removeAllChildren();
        ship.iconNode->addChild(place);
        addHunterPortrait(place, hunter, 112);
        // The player's own place is marked by its own text, colour, size and sparks instead of the
        // name. The loop above sets all labels back first, so the mark does not stay behind when
        // the player moves to another place.
        if (hunter.uid != player().uid)
        {
            ship.nameLabel->setString(hunter.name);
            continue;
        }
        ship.nameLabel->setString(localText("7100292"));
        ship.nameLabel->setColor({247, 136, 57});
        ship.nameLabel->setFontSize(26);
        addHunterSparks(ship.iconNode, 56);
    }
}

void SeaMonsterCCB::updateCDTime(float /*unused*/)
{
    m_cdTime = secondsToNextHunt(); // the player may have been away
    if (m_cdTime > 0)
    {
        m_cdTimeLabel->setString(CC_SECTOA(static_cast<int>(m_cdTime)));
        return;
    }
    unschedule(&SeaMonsterCCB::updateCDTime);
    // Open is provisional: changeSeaMonster goes on at once to check for used-up attempts, a
    // reward or a fight.
    m_state = open;
    idle();
    changeSeaMonster();
}

/** Whether the shown monster should have left by now. */
void SeaMonsterCCB::updateTime(float /*seconds*/)
{
    // With -1 no monster is on show and nothing can run out. Otherwise an index without an entry
    // is treated like a monster whose time to flee has passed: the controller picks anew.
    if (monsters()->m_showIndex == -1)
        return;
    const SeaMonsterInfo* shown = monsters()->getSeaMonsterInfoByIndex(monsters()->m_showIndex);
    if (!shown || shown->fleeTime < serverTime())
        monsters()->updateCurShowSeaMonster();
}

void SeaMonsterCCB::refreshList(RefObject* /*object*/)
{
    (new SeaMonsterOpenPanelCommand)->sendAndRelease();
    changeSeaMonster();
}

// The fight

void SeaMonsterCCB::startFight()
{
    idle();
    schedule(&SeaMonsterCCB::attackOne, volleyInterval);
    schedule(&SeaMonsterCCB::updateXueLabel, 0.04f);
    m_state = attacking;
    m_barNode->setVisible(true);
    const int health = monsters()->m_curHp;
    // Both values start equal, so updateXueLabel has nothing to count until the first volley
    // lands. m_targetHp is where the bar stands, m_shownHp what the label has reached.
    m_shownHp = m_targetHp = static_cast<float>(health);
    showHealth(m_targetHp);
    m_xueLabel->setString(CC_ITOA(health));
}

void SeaMonsterCCB::showHealth(float health)
{
    const auto full = static_cast<float>(monsters()->m_baseHp);
    // An unknown full health of 0 gives an empty bar instead of a division by zero. At 250 of 1000
    // the share is 0.25: the bar takes a quarter of its background's width and the damage picture
    // gets opacity 191, so it grows stronger as the monster weakens.
    const float share = full > 0 ? std::clamp(health / full, 0.f, 1.f) : 0;
    const Size& ground = m_barBg->getContentSize();
    m_damageSp->setOpacity(static_cast<uint8_t>((1 - share) * 255));
    m_barSp->setContentSize({ground.width * share, ground.height});
}

void SeaMonsterCCB::attackOne(float /*seconds*/)
{
    constexpr int rocks = 3;
    // Only die stops this timer. A fight that ends in another way, such as by leaving the
    // alliance, leaves it running, and this test keeps the rocks from flying.
    if (m_state != attacking)
        return;
    float shortest = 1000;
    float longest = 0;
    // Hidden ships throw as well, but their rocks hang below the hidden node and are not seen.
    for (const Ship& ship : m_ships)
        for (int i = 0; i < rocks; ++i)
        {
            const Point start(scatter(3), scatter(3));
            // The rocks node is scaled by 2, so half the ship's position, turned round, leads back
            // to the origin that the ships share. For a ship at (200, -80) the aim is around
            // (-100, 40), which doubled is (-200, 80).
            const Point end = Point(scatter(20), scatter(20)) - ship.node->getPosition() * 0.5f;
            const float flight = RockSeaMonsterAni::create(ship.rocks, 1)
                                     ->attack(start, end, static_cast<float>(i) * 0.1f, 0.4f);
            shortest = std::min(shortest, flight);
            longest = std::max(longest, flight);
        }
    if (isNearScreen())
        SoundController::sharedSound()->playEffects("seaMonster_attack");
    // The hit is taken midway between the shortest and the longest flight: with 0.4 and 0.8
    // seconds it comes after 0.6.
    scheduleOnce(&SeaMonsterCCB::attackOneEnd, (shortest + longest) / 2);
}

bool SeaMonsterCCB::isNearScreen()
{
    constexpr float margin = 100;
    const Size window = Director::shared()->getWinSize();
    const Rect area(-margin, -margin, window.width + 2 * margin, window.height + 2 * margin);
    // Tests just this node's origin, with 100 points to spare on each side, so a fight a little
    // off the screen can still be heard.
    return area.containsPoint(convertToWorldSpace({}));
}

void SeaMonsterCCB::attackOneEnd(float /*seconds*/)
{
    // The reward is the sign that the monster is beaten. It may arrive at any moment, but the fall
    // waits for a volley to land.
    if (monsters()->m_rewardId != 0 && m_state == attacking)
    {
        die();
        return;
    }
    SeaMonsterController* fight = monsters();
    const auto damage = fight->m_attackRate * volleyInterval * static_cast<float>(fight->m_memberCount);
    fight->m_curHp = std::min(fight->m_curHp, fight->m_baseHp);
    // At a rate of 2 with 3 hunters a volley takes 2 * 3.33 * 3 = 19.98, so 1000 becomes 980. This
    // is counted here between updates of the data, and m_curHp may drop below 0; only m_targetHp
    // is held at 0.
    fight->m_curHp = static_cast<int>(static_cast<float>(fight->m_curHp) - damage);
    const auto health = static_cast<float>(fight->m_curHp);
    m_hpDrop = m_targetHp - health;
    // The smaller value is kept, so the bar does not rise in a fight even if the controller has
    // meanwhile got a higher m_curHp.
    m_targetHp = std::max(std::min(m_targetHp, health), 0.f);
    showHealth(m_targetHp);
    playTimeline("attc");
    m_seaMonsterSpine->setAnimation(0, "beiji", false);
    m_seaMonsterSpine->addAnimation(0, "daiji", true);
}

void SeaMonsterCCB::updateXueLabel(float seconds)
{
    if (m_targetHp >= m_shownHp)
        return;
    // m_hpDrop is used as points per second, so a loss is counted down in about one second, well
    // before the next volley. A drop of 20 takes 0.8 off at each step of 0.04 seconds, and the
    // label stops at m_targetHp.
    m_shownHp = std::max(m_shownHp - m_hpDrop * seconds, m_targetHp);
    m_xueLabel->setString(CC_ITOA(static_cast<int>(m_shownHp)));
}

void SeaMonsterCCB::die()
{
    SoundController::sharedSound()->playEffects("seaMonster_dead");
    m_seaMonsterSpine->setAnimation(0, "siwang", false);
    unschedule(&SeaMonsterCCB::attackOne);
    unschedule(&SeaMonsterCCB::updateXueLabel);
    scheduleOnce(&SeaMonsterCCB::runDeadEnd, 1.6f);
    // Holds off changeSeaMonster for the 1.6 and 2.5 seconds until runDeadEnd2.
    m_state = dying;
    m_cdTime = secondsToNextHunt();
    for (Node* gone : partsOf(m_damageSp, m_cdTimeNode, m_waveNode, m_barNode))
        gone->setVisible(false);
    SeaMonsterController* fight = monsters();
    // The hunt's data is cleared so that the redraw in runDeadEnd2 sees no fight and no needed
    // ships. m_rewardId stays as it is, because chooseState keeps the reward on show only while
    // that is not 0.
    forgetOwnMonster();
    fight->m_curTempId = 0;
    fight->m_attackRate = 0;
    fight->m_memberCount = 0;
    fight->m_reqNum = 0;
    if (m_cdTime > 0) // else it would end the dying
        updateCDTime(0);
}

void SeaMonsterCCB::runDeadEnd(float /*seconds*/)
{
    playTimeline("dea");
    scheduleOnce(&SeaMonsterCCB::runDeadEnd2, 2.5f);
}

void SeaMonsterCCB::runDeadEnd2(float /*seconds*/)
{
    // The state is set before changeSeaMonster, which would otherwise still take the monster for
    // dying and return. The hidden skeleton goes back to its idle animation here, ready for the
    // next time it is shown.
    m_state = rewardWaits;
    playTimeline("reward");
    m_seaMonsterSpine->setVisible(false);
    m_seaMonsterSpine->setAnimation(0, "daiji", true);
    changeSeaMonster();
}

// Taps

bool SeaMonsterCCB::ccTouchBegan(Touch* touch)
{
    // All areas are compared in the space of m_touchMain, by position and size alone, so they must
    // lie in that space unscaled with their lower left corner at their position. The monster wins
    // where areas overlap, and ships count only while they are visible.
    const Point place = m_touchMain->convertTouchToNodeSpace(touch);
    const auto isIn = [&place](const Bound<Node>& area)
    { return Rect(area->getPosition(), area->getContentSize()).containsPoint(place); };
    m_touchIndex = nothing;
    if (isIn(m_touchNode))
        m_touchIndex = theMonster;
    for (int i = 0; i < shipCount && m_touchIndex == nothing && m_chuanAllNode->isVisible(); ++i)
        if (m_ships[i].node->isVisible() && isIn(m_ships[i].touchArea))
            m_touchIndex = i;
    return m_touchIndex != nothing;
}

void SeaMonsterCCB::ccTouchEnded(Touch* touch)
{
    if (!isTap(touch, 10))
        return;
    if (m_touchIndex == theMonster)
        onClickThis();
    else if (m_touchIndex >= 0)
        joinAt(m_touchIndex);
}

void SeaMonsterCCB::joinAt(int place)
{
    const SeaMonsterInfo* shown = monsters()->getSeaMonsterInfoByIndex(monsters()->m_showIndex);
    // Only places that are needed and not yet taken ask to join: with 5 needed and 2 hunters these
    // are 2, 3 and 4. The place itself is not sent, and a tap on the monster that the player
    // already hunts does nothing.
    const bool isFree = place >= monsters()->m_memberCount && place < monsters()->m_reqNum;
    if (shown && isFree && monsters()->m_curUuid != shown->uid)
        (new SeaMonsterApplyCommand(shown->uid))->sendAndRelease();
}

void SeaMonsterCCB::onClickThis()
{
    // Cooling down and fighting are tested before used-up attempts, so the hint names what is
    // going on right now. An open place leads to the list if the player has no monster, or to a
    // question about calling the alliance if the own one still lacks hunters.
    if (!isInAlliance())
        askToFindAlliance();
    else if (m_state == rewardWaits)
    {
        m_rewardBox->runAction(CCShake::create(0.2f, 15));
        scheduleOnce(&SeaMonsterCCB::rewardThis, 0.2f);
        m_state = noAlliance; // so that a second tap does not collect it again
    }
    else if (m_state == coolingDown)
        hint("7100229");
    else if (m_state == attacking)
        hint("7100233");
    else if (areAttemptsUsedUp())
        hint("7100232");
    else if (m_state == open && monsters()->m_curUuid.empty())
        openPanel(SeaMonsterView::create());
    else if (m_state == open)
        askToCallAlliance();
}

void SeaMonsterCCB::rewardThis(float /*seconds*/)
{
    // Ends the short lock set by the tap. chooseState leaves the reward only from rewardWaits,
    // once m_rewardId has become 0.
    m_state = rewardWaits;
    (new SeaMonsterRewardCommand)->sendAndRelease();
}

void SeaMonsterCCB::askToFindAlliance()
{
    YesNoDialog* dialog = YesNoDialog::show(
        localText("7100230"), VoidCallback::create(this, &SeaMonsterCCB::onYesNoDialongCallBack));
    if (!dialog)
        return;
    dialog->setYesButtonTitle(localText("7100218"));
    dialog->setNoButtonTitle(localText("113993"));
    dialog->showCancelButton();
}

void SeaMonsterCCB::onYesNoDialongCallBack()
{
    openPanel(JoinAllianceView::create(11));
}

void SeaMonsterCCB::askToCallAlliance()
{
    const int needed = monsters()->m_reqNum;
    // With 5 hunters needed and 2 there, the text is given 5 and 3.
    const int missing = needed - monsters()->m_memberCount;
    YesNoDialog* dialog =
        YesNoDialog::marchAlertShow(localText("7100249", {std::to_string(needed), std::to_string(missing)}),
                                    VoidCallback::create(this, &SeaMonsterCCB::yesPopSeaMonsterView),
                                    VoidCallback::create(this, &SeaMonsterCCB::noPopSeaMonsterView));
    if (!dialog)
        return;
    dialog->setYesButtonTitle(localText("7100250"));
    dialog->setNoButtonTitle(localText("7100251"));
    // The second button is no plain refusal here: it posts an invitation in the chat, which must
    // not happen when the player merely goes back.
    dialog->setBackOnlyCloses();
}

void SeaMonsterCCB::yesPopSeaMonsterView()
{
    openPanel(SeaMonsterView::create());
}

/** An invitation in the alliance's chat, whose reply tells the player. */
void SeaMonsterCCB::noPopSeaMonsterView()
{
    constexpr int seaMonsterPost = 8;
    (new CountryChatCommand("al.msg", monsters()->m_curUuid, seaMonsterPost, "", "", nullptr))
        ->sendAndRelease();
}
