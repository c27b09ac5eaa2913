/*
 * Fills one page of the panel for new buildings with the name, picture, count against limit, build
 * time, conditions and prices of a building type. setData stores the type, has updateInfo fill the
 * page and then looks up what the type unlocks; onEnter runs updateInfo again, so counts and
 * shortages are fresh when the page comes on stage. updateInfo works out a BuildCost first, from
 * which the condition rows, the price row and the getters in the header read. The price row also
 * fills m_lackTypes, which decides whether the get button shows and which resource it opens.
 */
#include "view/popup/buildings/BuildCreateViewCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/ScalarIn.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/draw/Texture.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "view/popup/items/UseResToolView.h"

#include <algorithm>

namespace
{
/** As it is drawn. */
float widthOf(const Sprite* sprite)
{
    // The content size leaves the scale out: an icon 80 wide at scale 0.5 takes up 40.
    return sprite->getContentSize().width * sprite->getScaleX();
}
} // namespace

BuildCreateViewCell* BuildCreateViewCell::create(RefObject* type)
{
    auto* cell = createWith<BuildCreateViewCell>(&BuildCreateViewCell::init);
    // The data may only come after init, because updateInfo writes into labels that the layout
    // binds there.
    if (cell)
        cell->setData(type);
    return cell;
}

bool BuildCreateViewCell::init()
{
    if (!TableViewCell::init())
        return false;
    const Node* layout = CCBLoadFile("OptBuildView03_Cell", this, this);
    const float width = Director::shared()->getWinSize().width;
    setContentSize({width, layout ? layout->getContentSize().height : 0});
    // Centres the content in a cell as wide as the window: a window of 768 and a container of 640
    // give x = 64.
    m_container->setPositionX((width - m_container->getContentSize().width) / 2);
    return true;
}

void BuildCreateViewCell::setData(RefObject* type)
{
    // Must be set first, as both calls below look up their rows by this id.
    m_buildId = numberIn(type);
    updateInfo();
    onShowNextUnlockItem();
}

// Bindings

bool BuildCreateViewCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_nameLabel, m_buildIcon, m_nextMsgLabel, m_limitNumLab, m_buildTimeLab, m_infoList,
                 m_costLab, m_woodLab, m_foodLab, m_ironLab, m_icon1, m_icon2, m_icon3, m_btnLab, m_getBtn,
                 m_container);
}

ControlHandler BuildCreateViewCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onGetResClick", &BuildCreateViewCell::onGetResClick);
}

void BuildCreateViewCell::onEnter()
{
    TableViewCell::onEnter();
    updateInfo();
}

// Data

void BuildCreateViewCell::updateInfo()
{
    const std::string id = std::to_string(m_buildId);
    const FunBuildInfo building(rowOf(id));
    // Replaces the former costs as a whole. setConditionUI and showCosts read it, so they have to
    // come later.
    m_cost = BuildCost(building);
    m_nameLabel->setString(localText(building.name));
    m_nextMsgLabel->setString(localText(building.description));
    showPicture();
    m_limitNumLab->setString(
        localText("102167", {std::to_string(FunBuildController::getInstance()->getBuildNumByType(m_buildId)),
                             std::to_string(getBuildLimit(id))}));
    m_buildTimeLab->setString(localText("102503", {""}) + CC_SECTOA(m_cost.m_upTime));
    setConditionUI();
    showCosts(building);
}

void BuildCreateViewCell::showPicture()
{
    const ValueDict* row = rowOf(m_buildId);
    // "bpic" wins over "pic", and the picture style is added at the end: "house" in style 2
    // becomes "house_2.png".
    std::string picture = row->getText("bpic");
    if (picture.empty())
        picture = row->getText("pic");
    picture += "_" + std::to_string(GlobalData::shared()->buildingPicStyle) + ".png";
    SpriteFrame* frame = CCLoadSprite::getSF(picture);
    // Without a frame of that name the icon keeps the picture and scale it had.
    if (!frame)
        return;
    m_buildIcon->initWithSpriteFrame(frame);
    if (Texture* texture = m_buildIcon->getTexture())
        texture->setSmooth(true);
    const bool isSmall =
        m_buildId == FunBuildController::lumberMill || m_buildId == FunBuildController::ironMine;
    m_buildIcon->setScale(isSmall ? 1 : 0.5f);
}

void BuildCreateViewCell::setConditionUI()
{
    // updateInfo runs again on each onEnter, so the old rows must go or they would pile up.
    m_infoList->removeAllChildren();
    // y is measured from the list's lower edge and falls with each row. In a list 300 high, with
    // the first value of each byScreen pair, the rows land at 280, 240 and 200.
    float y = static_cast<float>(static_cast<int>(m_infoList->getContentSize().height) - byScreen(20, 50));
    // The three groups share one y, so items, buildings and queues follow each other without a
    // gap, and an empty group takes no room.
    for (const auto* conditions : {&m_cost.m_itemNeeds, &m_cost.m_buildingNeeds, &m_cost.m_queues})
    {
        for (const auto& [kind, id, value] : *conditions)
        {
            UpgradeCell* row = UpgradeCell::create(kind, id, value, false);
            row->setPosition(20, y);
            row->setTouchNode(m_infoList, m_buildId, UpgradeCell::buildingOwner);
            row->adjustCreateBuildPos();
            m_infoList->addChild(row);
            y -= byScreen(40, 96);
        }
    }
}

void BuildCreateViewCell::showCosts(const FunBuildInfo& building)
{
    // The type numbers are those that getResourceIconByType and UseResToolView take. The order of
    // the entries is the order on screen and in m_lackTypes.
    const struct
    {
        int type;
        int cost;
        int lack;
    } costs[] = {
        {0, building.wood, m_cost.m_lackWood},
        {3, building.food, m_cost.m_lackFood},
        {2, building.iron, m_cost.m_lackIron},
    };
    CCLabelQJ* const labels[] = {m_woodLab.operator->(), m_foodLab.operator->(), m_ironLab.operator->()};
    Sprite* const icons[] = {m_icon1.operator->(), m_icon2.operator->(), m_icon3.operator->()};
    // The loop below turns on only as many pairs as it needs, so those shown by an earlier call
    // have to be hidden first.
    for (int i = 0; i < 3; ++i)
    {
        labels[i]->setVisible(false);
        icons[i]->setVisible(false);
    }
    m_lackTypes.clear();
    int shown = 0;
    for (const auto& [type, cost, lack] : costs)
    {
        // A resource without a price uses up no pair. With wood 0, food 500 and iron 200, food
        // goes into the first pair, iron into the second, and the third stays hidden; m_woodLab
        // may thus show the price of food.
        if (cost == 0)
            continue;
        if (lack > 0)
            m_lackTypes.push_back(type);
        labels[shown]->setVisible(true);
        labels[shown]->setString(CC_ITOA_K(static_cast<long>(cost)));
        icons[shown]->setVisible(true);
        icons[shown]->initWithSpriteFrame(
            CCLoadSprite::loadResource(CCCommonUtils::getResourceIconByType(type)));
        ++shown;
    }
    m_costLab->setString(localText("119013"));
    m_costLab->setVisible(shown > 0);
    m_btnLab->setString(localText("105086"));
    m_btnLab->setVisible(!m_lackTypes.empty());
    m_getBtn->setVisible(!m_lackTypes.empty());
    // Comes last because it measures the texts and icons set above.
    placeCosts();
}

/** One behind the other, in a line. */
void BuildCreateViewCell::placeCosts()
{
    constexpr float gap = 3;
    const std::string language = LocalController::shared()->getLanguageFileName();
    const bool isChinese = language == "zh_CN" || language == "zh_TW";
    float x = m_costLab->getPositionX() + m_costLab->getShownSize().width - (isChinese ? 5.f : 0.f);
    const auto place = [&](Sprite* icon, CCLabelQJ* amount)
    {
        // x is the left edge of the next icon. From x = 100, an icon 40 wide is centred at 120 and
        // its amount starts at 143; if that is 60 wide, the next icon begins at 206.
        const float width = widthOf(icon);
        icon->setPositionX(x + width / 2);
        amount->setPositionX(x + width + gap);
        x = amount->getPositionX() + amount->getShownSize().width + gap;
    };
    // Hidden pairs are placed too. They come after the shown ones, so they push nothing aside.
    place(m_icon1.operator->(), m_woodLab.operator->());
    place(m_icon2.operator->(), m_foodLab.operator->());
    place(m_icon3.operator->(), m_ironLab.operator->());
    m_ironLab->setPositionX(m_icon3->getPositionX() + widthOf(m_icon3.operator->()) + gap);
}

void BuildCreateViewCell::onShowNextUnlockItem()
{
    // Cleared before the check, so that an id below 1 leaves no unlocks of a former type behind.
    m_unlockKeys.clear();
    if (m_buildId < 1)
        return;
    const std::vector<std::vector<std::string>> unlocks = getUnlocks(std::to_string(m_buildId));
    // An entry begins with its level, and only level 1 counts here: of {"1","401"} and {"5","402"}
    // the first is kept, with its level. Each entry needs at least one field.
    const auto first =
        std::ranges::find_if(unlocks, [](const std::vector<std::string>& entry) { return entry[0] == "1"; });
    if (first != unlocks.end())
        m_unlockKeys = *first;
}

void BuildCreateViewCell::onGetResClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // The first shortage in the order of the price row is opened: when food and iron are lacking,
    // that is type 3, food.
    if (!m_lackTypes.empty())
        openPanel(UseResToolView::create(m_lackTypes.front(), "", ""));
}
