/*
 * Shows one march from EnemyInfoController's list and lets the player put it on the ignore list
 * or, for helping troops, send it home. The march is looked up by its uuid whenever it is needed,
 * since the list changes while the view is open. Building runs through sections that hang below
 * each other, with m_totalH as the running depth, and each detail is shown only if the watch
 * tower's own list of details, or the march being one of monsters, allows it. Scheduled updates
 * redraw the countdown and close the view once the march has left the list.
 */
#include "view/popup/army/NewEnemyInfoMoreView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/GUI/ZVHeadImgNode.h"
#include "Net/command/AllianceWarCommands.h"
#include "controller/EnemyInfoController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "engine/text/SystemLabel.h"
#include "model/NameAndPortrait.h"
#include "scene/cropscene/ShownCity.h"
#include "view/popup/army/ArrivalTexts.h"
#include "view/popup/army/EnemyInfoCells.h"
#include "view/popup/army/WatchtowerView.h"
#include "view/popup/world/GoToTile.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <cmath>

namespace
{
using Method = MarchMethodType;
using Target = WorldCityType;
using Army = ArmyInfoCell::Army;

// What the view needs to know of a march type. Without hasArmy, addArmyInfo makes no section at
// all, whatever the tower reveals.
struct MarchKind
{
    Method method;
    const char* icon; // without one the sender's portrait shows
    const char* nameId;
    bool hasArmy;
};
// Stands for every type that the table below doesn't list. Its name is also used by showIdentity
// for a march that garrisons a building of the player's alliance.
constexpr MarchKind otherMarch = {Method::reinforce, nullptr, "108586", false};
constexpr MarchKind marchKinds[] = {
    {Method::ordinary, "march_battle.png", "108607", true},
    {Method::scout, "march_scout.png", "108605", false},
    {Method::trade, "march_trade.png", "108606", false},
    {Method::rally, "march_team.png", "108608", true},
    {Method::joinRally, "march_member.png", "108582", true},
    {Method::blackKnight, "tile_pop_icon21.png", "108607", true},
    {Method::zombie, "tile_pop_icon21.png", "108607", false},
};

/** Back to the ally who has sent it. The tower lists it again when the server refuses. */
class SendHomeCommand : public YuanYunReturnCommand
{
public:
    // Keeps a copy of the entry, because onGoHomeClick erases it from the list before the command
    // is sent and refuse needs it to put it back.
    explicit SendHomeCommand(const EnemyInfo& march) : YuanYunReturnCommand(march.uuid), m_march(march) {}

protected:
    void refuse(const std::string& code, ValueDict* params) override
    {
        YuanYunReturnCommand::refuse(code, params);
        std::vector<EnemyInfo>& listed = EnemyInfoController::getInstance()->m_enemyInfos;
        // The march may have been listed again while the request was under way, so it is added
        // only if its uuid is absent; otherwise it would show twice.
        if (std::ranges::find(listed, m_march.uuid, &EnemyInfo::uuid) == listed.end())
            listed.push_back(m_march);
        post(EnemyInfoController::listChange);
    }

private:
    const EnemyInfo m_march;
};

const MarchKind& kindOf(int type)
{
    // A type without a row in the table ends at std::end, which must not be dereferenced, hence
    // the fallback.
    const auto* kind = std::ranges::find(marchKinds, static_cast<Method>(type), &MarchKind::method);
    return kind != std::end(marchKinds) ? *kind : otherMarch;
}

const char* targetName(int defType)
{
    switch (static_cast<Target>(defType))
    {
    case Target::city:
        return "玩家城市";
    case Target::camp:
        return "扎营地";
    case Target::resource:
        return "资源";
    default:
        return "123";
    }
}

int portraitSize()
{
    return byScreen(108, 200);
}

std::vector<ValueDict*> entriesOf(const ValueDict* data, const char* key)
{
    // Null data gives an empty list, so callers can loop without a check of their own.
    return data ? data->records(key) : std::vector<ValueDict*>();
}

std::vector<ArmyInfoCell::Soldiers> soldiersOf(const ValueDict* member)
{
    std::vector<ArmyInfoCell::Soldiers> soldiers;
    // Entries name the soldier under "armyId" or under "id"; the first wins where both are
    // present.
    for (const ValueDict* entry : entriesOf(member, "soldiers"))
        soldiers.push_back({entry->getText(entry->has("armyId") ? "armyId" : "id"), entry->getInt("count")});
    return soldiers;
}

int countSoldiers(const Army& army)
{
    int sum = 0;
    for (const auto& soldiers : army.soldiers)
        sum += soldiers.count;
    return sum;
}

/** The "team" of monsters is all of them; that of a rally is the leader's followers. */
std::vector<Army> armiesOf(const EnemyInfo& enemy, bool isMonster)
{
    std::vector<Army> armies;
    const std::vector<ValueDict*> team = entriesOf(enemy.rawData, "team");
    // The array itself is asked for as well, so a monster march without one falls to the other
    // branch and still gets one army, made from the entry's own fields.
    if (enemy.monsterCount > 0 && enemy.rawData && enemy.rawData->getArray("team"))
    {
        for (const ValueDict* monster : team)
        {
            // The reference is good only until the next emplace_back, which may move the elements.
            // The total is left at 0 here and then summed from the soldiers just read: kinds of
            // 300 and 200 give 500.
            Army& army =
                armies.emplace_back(Army{CCCommonUtils::getNameById(monster->getText("monsterId")),
                                         enemy.level, "", "tile_pop_icon21", 0, soldiersOf(monster)});
            army.total = countSoldiers(army);
        }
    }
    else
    {
        Army& army =
            armies.emplace_back(Army{enemy.name, enemy.level, enemy.abbr, enemy.pic, enemy.totalTroops, {}});
        for (const auto& [armyId, count] : enemy.soldiers)
            army.soldiers.push_back({std::to_string(armyId), count});
    }
    // The leader made above stays first and the followers come after him. For monsters the team
    // has had its turn already, and reading it again would list them twice.
    if (!isMonster)
        for (const ValueDict* member : team)
            armies.push_back({member->getText("name"), member->getInt("level"), member->getText("abbr"),
                              member->getText("pic"), member->getInt("totalTroops"), soldiersOf(member)});
    return armies;
}

void showTile(int index)
{
    goToTile(index);
    if (shownMap()) // else the change of scene closes them
        PopupViewController::getInstance()->removeAllPopupView();
}

std::string readIgnoreList()
{
    return UserDefaults::shared()->getText(EnemyInfoController::getIgnoreListKey());
}

bool isListed(const std::string& entry, const std::string& list, const char* separator)
{
    // Compares whole entries, not parts of the text: in "10;3" the detail "1" is not found, though
    // "10" begins with it.
    return std::ranges::count(CCCommonUtils::splitString(list, separator), entry) > 0;
}
} // namespace

NewEnemyInfoMoreView* NewEnemyInfoMoreView::create(const std::string& uuid, int buildId, int type)
{
    return createWith<NewEnemyInfoMoreView>(&NewEnemyInfoMoreView::init, uuid, buildId, type);
}

bool NewEnemyInfoMoreView::isContains(const std::string& detail, int buildId)
{
    // Without the building, or without its parameter 1, nothing is revealed. The contains check
    // must come before at, which throws on a missing key.
    const FunBuildInfo* tower = FunBuildController::getInstance()->getFunbuildById_2(buildId);
    return tower && tower->paras.contains(1) && isListed(detail, tower->paras.at(1), ";");
}

bool NewEnemyInfoMoreView::init(const std::string& uuid, int buildId, int type)
{
    PopupBaseView::init();
    // These three are set before anything else is built, because arrange, getEnemyInfo and isKnown
    // read them.
    m_uuid = uuid;
    m_buildId = buildId;
    m_type = type;
    useSheets(this, {204});
    setIsHDPanel(true);
    // The layout fills the bound members, so arrange and the button calls can only follow it.
    loadLayout(this, "EnemyInfoDetailView");
    arrange();
    CCCommonUtils::setButtonTitle(m_ignoreBtn, localText("139501"));
    // A march that is on the ignore list already can't be added a second time.
    m_ignoreBtn->setEnabled(!isListed(m_uuid, readIgnoreList(), "|"));

    m_listNode = Node::create();
    m_scrollView = scrollIn(m_infoList);
    m_scrollView->addChild(m_listNode);
    // If the march has left the list meanwhile, no section is added and m_totalH stays 0. The
    // order of the calls is the order of the sections from top to bottom.
    if (const EnemyInfo* enemy = getEnemyInfo())
    {
        addMarchInfo(*enemy);
        addResourceInfo(*enemy);
        addArmyInfo(*enemy);
        addAbilityInfo(*enemy);
        addScienceInfo(*enemy);
    }
    // Remains only when the march is no longer listed; otherwise the update that follows replaces
    // it at once, without waiting for the first scheduled one.
    m_progressText->setString(localText("108611"));
    update(1);
    // Titles are placed at minus the depth reached so far, so lifting the node by the whole depth
    // brings the lowest edge to 0. With sections of 200 and 300, the second title lies at -200 in
    // the node and at 300 in the scroll view.
    m_listNode->setPositionY(m_totalH); // the sections hang from it
    showFromTop(m_scrollView, m_totalH);

    whileOnStage([this] { scheduleUpdate(); }, [this] { unscheduleUpdate(); });
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

/** Troops that come to help can be sent home, with a second button. */
void NewEnemyInfoMoreView::arrange()
{
    const auto method = static_cast<Method>(m_type);
    const bool isHelp = method == Method::joinRally || method == Method::reinforce;
    m_goHomeBtn->setVisible(isHelp);
    // The two buttons move the same distance to opposite sides, to leave room for each other.
    // Otherwise the ignore button keeps its place in the layout.
    if (isHelp)
    {
        const float apart = byScreen(150, 300);
        m_goHomeBtn->moveBy(-apart, 0);
        m_ignoreBtn->moveBy(apart, 0);
        CCCommonUtils::setButtonTitle(m_goHomeBtn, localText("115157"));
    }
    if (isHD())
        return;

    // Must be read before changeBGHeight, since the difference tells how far the background has
    // grown. The buttons then move down by that much, in whole points, to stay at its lower edge.
    const float designedHeight = m_buildBG->getContentSize().height;
    changeBGHeight(m_buildBG);
    const float added = std::trunc(m_buildBG->getContentSize().height - designedHeight);
    m_goHomeBtn->moveBy(0, -added);
    m_ignoreBtn->moveBy(0, -added);
    // The list gets what the window leaves after the top bar and a fixed margin, which is 130
    // points larger when the send-home button shows.
    const float listHeight = Director::shared()->getWinSize().height - getTopBarHei2() - (isHelp ? 330 : 200);
    m_infoList->setContentSize({m_infoList->getContentSize().width, listHeight});
}

// Bindings

bool NewEnemyInfoMoreView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_nameText, m_stateText, m_coordText, m_progressText, m_buildBG, m_progress, m_infoList,
                 m_picContainer, m_coordTextNode, m_goHomeBtn, m_ignoreBtn, m_picContainer2, m_nameText2,
                 m_coordTextNode2, m_coordText2, m_nodeEnemy, m_nodePlayer, m_labEnemyLv);
}

ControlHandler NewEnemyInfoMoreView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onGoHomeClick", &NewEnemyInfoMoreView::onGoHomeClick)
        .does("onClickIgnoreBtn", &NewEnemyInfoMoreView::onClickIgnoreBtn);
}

// Who comes, and when

const EnemyInfo* NewEnemyInfoMoreView::getEnemyInfo() const
{
    // Searches anew on each call, because erasing or adding an entry can move the others, and a
    // pointer kept from an earlier call would then dangle.
    const std::vector<EnemyInfo>& enemies = EnemyInfoController::getInstance()->m_enemyInfos;
    const auto enemy = std::ranges::find(enemies, m_uuid, &EnemyInfo::uuid);
    return enemy != enemies.end() ? &*enemy : nullptr;
}

bool NewEnemyInfoMoreView::isKnown(const char* detail) const
{
    return m_type == EnemyInfo::monsters || isContains(detail, m_buildId);
}

void NewEnemyInfoMoreView::addMarchInfo(const EnemyInfo& enemy)
{
    // Without the identity, names, portraits and state text are left as the layout has them.
    if (isKnown(identity))
        showIdentity(enemy);
    m_coordTextNode->setVisible(isKnown(coordinates));
    // The touch handlers ask for the same detail, so the coordinates can be followed only where
    // they are shown.
    if (isKnown(coordinates))
    {
        constexpr Color3B linkColor = {52, 101, 143};
        m_coordText->setString(enemy.attXyText);
        m_coordText->setColor(linkColor);
        m_coordText2->setString(enemy.defXyText);
        m_coordText2->setColor(linkColor);
    }
    m_nodePlayer->setVisible(false);
}

void NewEnemyInfoMoreView::showIdentity(const EnemyInfo& enemy)
{
    const MarchKind& kind = kindOf(m_type);
    addPortrait(m_picContainer, enemy);
    // The second holder shows the kind of march by its icon; kinds without one repeat the sender's
    // portrait there.
    if (kind.icon)
        m_picContainer2->addChild(
            CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(kind.icon), portraitSize()));
    else
        addPortrait(m_picContainer2, enemy);

    // Monsters and zombies have no player's name, so their uid is looked up as the id of a named
    // thing instead.
    const bool isOfMonsters = m_type == EnemyInfo::monsters || m_type == EnemyInfo::zombies;
    const std::string name =
        isOfMonsters ? CCCommonUtils::getNameById(enemy.uid) : nameWithAlliance(enemy.abbr, enemy.name);
    m_nameText->setString(name);
    m_labEnemyLv->setString(localText("102272", {std::to_string(enemy.level)}));
    m_nameText2->setString(targetName(enemy.defType));
    // A march of the player's own alliance to an alliance building is labelled as reinforcement,
    // whatever its type says.
    const bool isGarrison = isAtAllianceBuilding(enemy) && namesOwnAlliance(enemy);
    m_stateText->setString(localText(isGarrison ? otherMarch.nameId : kind.nameId));
    m_stateText->setColor({120, 24, 10});
}

void NewEnemyInfoMoreView::addPortrait(Node* holder, const EnemyInfo& enemy)
{
    if (!holder)
        return;
    // The built-in picture is added in either case; a player's custom one is requested for the
    // same holder only if picVer says that there is one.
    holder->addChild(
        CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(enemy.pic + ".png"), portraitSize()));
    if (CCCommonUtils::isUseCustomPic(enemy.picVer))
        ZVHeadImgNode::create()->initHeadImgUrl2(
            holder, CCCommonUtils::getCustomPicUrl(enemy.uid, enemy.picVer), 1, portraitSize(), false);
}

// The time left is worked out from the arrival time at each call, not counted down, so late or
// skipped calls add up to no error and the argument isn't needed.
void NewEnemyInfoMoreView::update(float /*seconds*/)
{
    const EnemyInfo* enemy = getEnemyInfo();
    if (!enemy)
    {
        // Nothing is lost by returning here: the next scheduled update finds the march still
        // missing and closes the view once it is on top.
        if (PopupViewController::getInstance()->getCurrentPopupView() != this) // a dialog lies above
            return;
        // Closing may give up the view, so what follows touches none of its members.
        closeSelf();
        post(watchTowerChange);
        return;
    }
    const auto method = static_cast<Method>(m_type);
    const ArrivalTexts* texts = findArrivalTexts(method, *enemy);
    // Without the arrival detail the text must give no time away, so the variant without one is
    // taken and the bar gets no new length.
    if (!isKnown(arrival))
    {
        const char* otherwise = method == Method::scout ? "137440" : "108611";
        m_progress->setColor({0, 0, 0});
        m_progressText->setString(localText(texts ? texts->withoutTime : otherwise));
        return;
    }
    const int left = static_cast<int>(enemy->arrivalTime - worldTime());
    const std::string time = CC_SECTOA(left);
    m_progressText->setString(texts ? localText(texts->withTime, {time}) : time);
    m_progressText->setMaxScaleXByWidth(700);
    // The share of the way that is done: with 50 of 200 seconds left, 1 - 0.25 = 0.75. A march
    // time of 0 counts as done, which avoids the division. If more time is left than the march
    // takes, say 250 of 200, the result of -0.25 is raised to 0, as a negative scale would mirror
    // the bar.
    const double done = enemy->marchTime == 0 ? 1 : 1 - static_cast<double>(left) / enemy->marchTime;
    m_progress->setScaleX(static_cast<float>(std::max(done, 0.0)));
}

// The sections of the list

void NewEnemyInfoMoreView::addResourceInfo(const EnemyInfo& enemy)
{
    // Only trade marches carry goods to list, and even those may come without the data.
    if (static_cast<Method>(m_type) != Method::trade || !enemy.rawData || !enemy.rawData->has("tradeRes"))
        return;
    Section section = beginSection(localText("121997"));
    for (const ValueDict* resource : entriesOf(enemy.rawData, "tradeRes"))
    {
        // Skipped before anything is placed, so a resource of zero leaves no gap between the rows.
        if (resource->getInt("v") <= 0)
            continue;
        CCLabelQJ* amount = CCLabelQJ::create(CC_ITOA(resource->getInt("v")));
        amount->setAnchorPoint({1, 1});
        amount->setColor({46, 23, 0});
        // Has to be placed before addRow is called for the icon, because that moves section.y on
        // to the next row.
        amount->setPosition(byScreen(580, 1400), section.y - 10);
        m_listNode->addChild(amount);

        Sprite* icon =
            CCLoadSprite::createSprite(CCCommonUtils::getResourceIconByType(resource->getInt("t")));
        icon->setAnchorPoint({0, 1});
        const int step = byScreen(45, 90);
        addRow(section, CCCommonUtils::setSpriteMaxSize(icon, step), 30, step);
    }
    endSection(section);
}

void NewEnemyInfoMoreView::addArmyInfo(const EnemyInfo& enemy)
{
    const bool showsSoldiers = isContains(soldierKinds, m_buildId) || isContains(soldierCounts, m_buildId);
    // Any one of the four details is enough for the section, but what stands in it differs: the
    // summed count is in the title, the cells follow only under the conditions below.
    if (!kindOf(m_type).hasArmy || !(showsSoldiers || isKnown(totalTroops) || isKnown(armies)))
        return;
    const bool isMonster = m_type == EnemyInfo::monsters;
    const std::vector<Army> all = armiesOf(enemy, isMonster);
    int total = 0;
    for (const Army& army : all)
        total += countSoldiers(army);

    Section section = beginSection(localText("102149"), CC_ITOA(total));
    if (showsSoldiers)
    {
        // The cells bring their own frames, and begin higher.
        section.title->hideDecoration();
        section.y += byScreen(15, 20);
        // Starting below zero takes the overlap off the title's background. On a phone a single
        // cell 200 high adds 206, so the background becomes 191.
        section.height = byScreen(-15, -30);
    }
    const bool areSeveral = all.size() > 1;
    // If only the total is known, or the armies are known but there is just one, the title stands
    // alone. The cells get the building id and so can choose for themselves what to show.
    if (isMonster || showsSoldiers || (areSeveral && isKnown(armies)))
    {
        for (const Army& army : all)
        {
            ArmyInfoCell* cell = ArmyInfoCell::create(army, m_buildId, areSeveral, isMonster);
            addRow(section, cell, byScreen(6, 30), cell->getH() + byScreen(6, 16));
        }
        // Draws the next section 6 points closer, as the last cell has left a gap below it too.
        // This section isn't affected, since its rows have been placed already.
        m_totalH -= 6;
    }
    endSection(section);
}

void NewEnemyInfoMoreView::addAbilityInfo(const EnemyInfo& enemy)
{
    if (!isContains(abilities, m_buildId))
        return;
    // An empty list still gets its title, with a background height of 0, so the player can tell a
    // march without abilities from a tower that doesn't reveal them.
    Section section = beginSection(localText("105533"));
    for (const int ability : enemy.ability)
    {
        AbilityCell* cell = AbilityCell::create(std::to_string(ability));
        addRow(section, cell, 30, cell->getH() + 5);
    }
    endSection(section);
}

void NewEnemyInfoMoreView::addScienceInfo(const EnemyInfo& enemy)
{
    if (!isContains(sciences, m_buildId))
        return;
    Section section = beginSection(localText("105532"));
    for (const auto& [science, level] : enemy.science)
    {
        // The cell reports its own height, so it must exist before the step to the next row can be
        // known.
        ScienceInfoCell* cell = ScienceInfoCell::create(std::to_string(science), level);
        addRow(section, cell, 30, cell->getH() + 5);
    }
    endSection(section);
}

TitleCell* NewEnemyInfoMoreView::addTitleCell(const std::string& title, const std::string& subtitle)
{
    TitleCell* cell = TitleCell::create(title, subtitle);
    // The depth reached so far is the top of the new section. It grows only in endSection, so
    // sections can't be nested or begun before the last one has ended.
    cell->setPosition(0, -m_totalH);
    m_listNode->addChild(cell);
    return cell;
}

NewEnemyInfoMoreView::Section NewEnemyInfoMoreView::beginSection(const std::string& title,
                                                                 const std::string& subtitle)
{
    // Rows begin below the title: at a depth of 300 on a phone, the first lies at -370. The height
    // counts the rows only, from 0.
    return {addTitleCell(title, subtitle), byScreen(-70, -100) - m_totalH, 0};
}

void NewEnemyInfoMoreView::addRow(Section& section, Node* row, float x, int step)
{
    // Places the row first and then advances. Two rows of 45 from -70 lie at -70 and -115, and
    // leave y at -160 and the height at 90.
    row->setPosition(x, section.y);
    m_listNode->addChild(row);
    section.y -= step;
    section.height += step;
}

void NewEnemyInfoMoreView::endSection(const Section& section)
{
    // The height is set first and then read back, so the next section begins below what the title
    // has made of it and not merely below the rows.
    section.title->setBGHeight(section.height);
    m_totalH += section.title->getBGHeight() + byScreen(5, 10);
}

// Handlers

bool NewEnemyInfoMoreView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Claims the touch only on coordinates that can be opened; since the view doesn't swallow
    // touches, the list can still be scrolled.
    return getEnemyInfo() && isKnown(coordinates) &&
           (isTouchInside(m_coordTextNode, touch) || isTouchInside(m_coordTextNode2, touch));
}

void NewEnemyInfoMoreView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // Asked again because the march may have left the list between the finger going down and
    // coming up.
    const EnemyInfo* enemy = getEnemyInfo();
    if (!enemy || !isKnown(coordinates))
        return;
    if (isTouchInside(m_coordTextNode, touch))
        showTile(enemy->attXy);
    else if (isTouchInside(m_coordTextNode2, touch))
        showTile(enemy->defXy);
}

void NewEnemyInfoMoreView::onClickIgnoreBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    const std::string ignored = readIgnoreList();
    // Entries are joined with the separator that init splits by: "a" and then "b" give "a|b". The
    // first one is stored alone, so the list never starts with an empty entry.
    UserDefaults::shared()->setText(EnemyInfoController::getIgnoreListKey(),
                                    ignored.empty() ? m_uuid : ignored + "|" + m_uuid);
    UserDefaults::shared()->flush();
    m_ignoreBtn->setEnabled(false);
}

void NewEnemyInfoMoreView::onGoHomeClick(RefObject* /*sender*/, unsigned /*event*/)
{
    std::vector<EnemyInfo>& enemies = EnemyInfoController::getInstance()->m_enemyInfos;
    const auto enemy = std::ranges::find(enemies, m_uuid, &EnemyInfo::uuid);
    // With no entry left there is nothing to restore after a refusal, so the plain command will
    // do.
    if (enemy == enemies.end())
    {
        (new YuanYunReturnCommand(m_uuid))->sendAndRelease();
    }
    else
    {
        // The command copies the entry, and the team id is read, before erase makes the iterator
        // invalid. Erasing before sending keeps the march out of the tower that is opened below.
        auto* command = new SendHomeCommand(*enemy);
        if (static_cast<Method>(m_type) == Method::joinRally)
            command->putParam("teamId", enemy->teamId);
        enemies.erase(enemy);
        command->sendAndRelease();
    }

    // Copied to a local because removing all popups takes this view along, and its members may be
    // gone by the time the tower is opened.
    const int tower = m_buildId;
    PopupViewController::getInstance()->removeAllPopupView();
    openPanel(WatchtowerView::create(tower));
}
