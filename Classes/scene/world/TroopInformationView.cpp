/*
 * Asks the server who is in one march and lays the answer out as a scrolling list.
 * TroopInformationView sends the request from init and has no list until the reply comes. Then
 * TroopInformation reads the reply, and addGroup stacks one block for each owner, starting where
 * the block before ended. A block is a bar with the owner and his total, above rows of
 * TroopArmyCell.
 */
#include "scene/world/TroopInformationView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Net/command/WorldMarchCommands.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/ScrollView.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "view/popup/mail/DetectArmyCell.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

namespace
{
constexpr Size listSize = {580, 420};
constexpr float firstTop = 360; // where the list begins, above its lower edge
constexpr Size cellSize = {138, 200};
constexpr int columns = 4;

CCLabelQJTTF* addHeading(Node* list, const std::string& text, float anchorX, const Point& place)
{
    CCLabelQJTTF* label = CCLabelQJTTF::create(text);
    label->setColor({178, 162, 139});
    label->setAnchorPoint({anchorX, 1});
    label->setPosition(place);
    list->addChild(label);
    return label;
}

/** One owner's soldiers, downwards from `top`; answers where they end. */
float addGroup(Node* list, const std::vector<MarchSoldierDetail>& group, float top)
{
    NineSprite* bar = CCLoadSprite::createScale9Sprite("Mail_biaoti.png");
    bar->setAnchorPoint({0, 1});
    bar->setContentSize({568, 44});
    bar->setPosition(0, top);
    list->addChild(bar);
    // The group must not be empty. Its first entry names the owner for all of it: a monster by its
    // id, a player by the name sent along.
    const MarchSoldierDetail& first = group.front();
    const std::string owner =
        first.monsterId.empty() ? first.name : CCCommonUtils::getNameById(first.monsterId);
    const CCLabelQJTTF* title = addHeading(list, owner, 0, {10, top});

    // The rows start 15 below the title, at a whole number. y then drops by 200 at the start of
    // each row, before its cells are placed: five kinds make two rows and take 400.
    float y = std::trunc(top - (title->getContentSize().height * title->getOriginScaleY() + 15));
    int sum = 0;
    for (int i = 0; i < std::ssize(group); ++i)
    {
        const int column = i % columns;
        if (column == 0)
            y -= cellSize.height;
        const MarchSoldierDetail& soldiers = group[i];
        Node* cell = TroopArmyCell::create(CCCommonUtils::getNameById(soldiers.armyId),
                                           CCCommonUtils::getResourceStr(soldiers.count), soldiers.armyId);
        cell->setPosition(column * cellSize.width, y);
        list->addChild(cell);
        sum += soldiers.count;
    }
    // Comes after the loop, which makes the sum, but stands at the bar's right end, level with the
    // title.
    addHeading(list, localText("108638") + ": " + CC_ITOA(sum), 1, {545, top});
    return y;
}
} // namespace

// A kind of soldiers

TroopArmyCell* TroopArmyCell::create(const std::string& name, const std::string& count,
                                     const std::string& armyId)
{
    return createWith<TroopArmyCell>(&TroopArmyCell::init, name, count, armyId);
}

// The icon's sheet is put to use before its sprite is created. An armyId of 107112 gives sheet
// 1071 - 1070 + 200 = 201.
bool TroopArmyCell::init(const std::string& /*name*/, const std::string& count, const std::string& armyId)
{
    loadLayout(this, "TroopArmyCell");
    m_nameTxt->setString(localText("7100372"));
    m_numTxt->setString(count);

    // Each class of soldiers, from 1070xx on, has a sheet.
    useSheets(this, {wholeOf(armyId) / 100 - 1070 + 200});
    const std::string icon = CCCommonUtils::getPropById(armyId, "icon") + "_small.png";
    m_iconNode->addChild(CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(icon), 90));
    m_levelNode->removeAllChildren();
    m_levelNode->addChild(CCCommonUtils::getRomanSprite(DetectArmyCell::levelOf(armyId) + 1));
    return true;
}

bool TroopArmyCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_nameTxt, m_numTxt, m_iconNode, m_levelNode);
}

// The list

TroopInformation* TroopInformation::create(const ValueDict* detail)
{
    return createWith<TroopInformation>(&TroopInformation::init, detail);
}

bool TroopInformation::init(const ValueDict* detail)
{
    m_info.setInfo(detail);
    useSheets(this, {204});
    Node* list = Node::create();
    float y = 0;
    for (const auto& [key, group] : m_info.m_soldiers)
        y = addGroup(list, group, y);
    // The blocks run down from 0, so y ends negative, and the list is lifted by its height to fill
    // the scroll view's content from 0 up. With one owner, a title 30 high and five kinds, y goes
    // 0, -45, -245, -445, and the height is 445.
    const float height = -y;
    list->setPositionY(height);

    ScrollView* scrollView = ScrollView::create(listSize);
    scrollView->setDirection(ScrollDirection::vertical);
    scrollView->setPosition(-285, -500);
    scrollView->addChild(list);
    scrollView->setContentSize({listSize.width, height});
    // Puts the list's top 360 above the view's lower edge: with a height of 445 the offset is -85,
    // and 445 - 85 = 360.
    scrollView->setContentOffset({0, firstTop - height});
    addChild(scrollView, 100);
    return true;
}

// The panel

TroopInformationView* TroopInformationView::create(const std::string& marchUuid)
{
    auto* view = new TroopInformationView(marchUuid);
    view->autorelease();
    return view->init() ? view : nullptr;
}

TroopInformationView::TroopInformationView(std::string marchUuid)
    : BaseTileInfo(WorldCityInfo()), m_uuid(std::move(marchUuid))
{
}

bool TroopInformationView::init()
{
    BaseTileInfo::init(true);
    sendRequest();
    return true;
}

void TroopInformationView::sendRequest()
{
    if (m_uuid.empty())
        return;
    auto* command = new WorldMarchDetailUpdateCommand(m_uuid);
    const MarchInfo* march = WorldController::getInstance()->findMarch(m_uuid);
    // The march may be unknown here by now; the request goes out all the same, only without the
    // flag.
    if (march && march->marchType == MarchMethodType::blackKnight)
        command->putParam("msFlag", 1);
    request(this, command).then(&TroopInformationView::onRequestCallback);
}

void TroopInformationView::onRequestCallback(ValueDict* detail)
{
    const Size panel = m_tileBg->getContentSize();
    Node* troops = TroopInformation::create(detail);
    // The scroll view begins 285 left of this point and 500 below it, so its lower edge is 540
    // under the panel's top.
    troops->setPosition(panel.width / 2, panel.height - 40);
    m_subNode->addChild(troops);
    m_title->setString(localText("108585"));
}
