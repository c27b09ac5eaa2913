/*
 * Lists the equipment that can be forged for a site and opens with the rows that suit the player's
 * level. m_equipIds is the source of the rows: the list's callbacks read it whenever they need a
 * count, a cell or a size, so each change to it is followed by a reload. init builds the list
 * while it is still empty, onEnter fills it, and a chooseRows message makes refreshData replace
 * the rows with those for another site or material.
 */
#include "view/popup/equipment/EquipmentListView.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/EquipmentController.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "engine/base/ValueDict.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/draw/SpriteFrame.h"
#include "model/GlobalData.h"
#include "model/ItemId.h"
#include "model/QueueInfo.h"
#include "view/popup/equipment/EquipmentListCell.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <cmath>

// Leaves the site or the material open when the controller selects equipment.
static constexpr int any = -1;
// The piece that moveTutorialPieceUp puts first and whose forge button getGuideNode hands out.
static constexpr int tutorialPiece = 1001015;

static EquipmentController* equipment()
{
    return EquipmentController::getInstance();
}

EquipmentListView* EquipmentListView::create(int site)
{
    return createWith<EquipmentListView>(&EquipmentListView::init, site);
}

bool EquipmentListView::init(int site)
{
    PopupBaseView::init();
    useSheets(this, {306});
    setIsHDPanel(true);
    m_site = site;
    loadLayout(this, "EquipmentListView");
    changeBGHeight(m_buildBG);
    // Read after changeBGHeight and cut to a whole number; the list grows by it and the background
    // moves down by the same amount.
    const float extra = std::trunc(getExtendHeight());
    growDownward(m_infoList, extra);
    m_bgNode->moveBy(0, -extra);
    addSides();

    // The cell callback uses m_tabView itself, which is set only when this call returns. No row
    // may therefore be asked for before that, and with m_equipIds still empty there is none.
    m_tabView = ListView::in(
        m_infoList, {EquipmentListCell::width, 280}, [this] { return m_equipIds.size(); },
        [this](int i) { return m_tabView->cell<EquipmentListCell>(m_equipIds[i], isInForging(i)); });
    // The rows differ in height, and the list needs the sizes of rows that it has not made, so the
    // static heightOf measures them.
    m_tabView->setCellSizes(
        [this](int i) {
            return Size(EquipmentListCell::width, EquipmentListCell::heightOf(m_equipIds[i], isInForging(i)));
        });
    m_tabView->setTouchPriority(3);
    setTitleName(localText("119008"));
    observeOnStage(this, chooseRows, &EquipmentListView::refreshData);
    return true;
}

/** A border on both sides, from the bottom up to the top bar. */
void EquipmentListView::addSides()
{
    constexpr const char* top = "BG_equip_top.png";
    constexpr const char* middle = "BG_equip_middle.png";
    constexpr const char* bottom = "BG_equip_bottom.png";
    constexpr float topBar = 86;
    const float end = isHD() ? 792 : Director::shared()->getWinSize().height - topBar;
    SpriteBatch* batch = SpriteBatch::createWithTexture(CCLoadSprite::loadResource(top)->getTexture());
    const auto add = [&](const char* frame, float y)
    {
        Sprite* left = CCLoadSprite::createSprite(frame);
        left->setAnchorPoint({0, 0});
        left->setPosition(0, y);
        batch->addChild(left);
        Sprite* right = CCLoadSprite::createSprite(frame);
        right->setAnchorPoint({1, 0});
        right->setScaleX(-1);
        right->setPosition(317, y);
        batch->addChild(right);
    };
    // At least 1, because the loop below advances by this height and would never end with a frame
    // of height 0.
    const auto heightOf = [](const char* frame)
    { return std::max(std::trunc(CCLoadSprite::createSprite(frame)->getContentSize().height), 1.f); };
    add(bottom, 0);
    // With a bottom of 100, a middle of 50 and an end of 400, the middle pieces start at 100, 150
    // and so on up to 350.
    for (float y = heightOf(bottom); y < std::trunc(end); y += heightOf(middle))
        add(middle, y);
    // Set back from the end by its own height, so its upper edge meets the end. It is added last,
    // after the middle pieces that it overlaps.
    add(top, std::trunc(end - CCLoadSprite::createSprite(top)->getContentSize().height));
    m_bgNode->addChild(batch);
}

bool EquipmentListView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_infoList, m_buildBG, m_bgNode);
}

void EquipmentListView::onEnter()
{
    PopupBaseView::onEnter();
    if (UIComponent* hud = UIComponent::getInstance())
        hud->showEquipOrBagBtn(1);
    equipment()->CheckSelEquipMate(m_site, any);
    // Entering starts again from the rows for m_site, even if refreshData had put others there;
    // the keys of that choice stay stored.
    m_equipIds = SelEquipmentsByPlayerLv();
    moveTutorialPieceUp();
    m_tabView->reloadInPlace();
}

void EquipmentListView::onExit()
{
    if (UIComponent* hud = UIComponent::getInstance())
        hud->showEquipOrBagBtn(0);
    PopupBaseView::onExit();
}

// The rows

/** The highest first. Beyond the player's level only the next ones; none for who still learns to play. */
std::vector<int> EquipmentListView::SelEquipmentsByPlayerLv() const
{
    const auto levelOf = [](int id) { return equipment()->getKind(id).level; };
    std::vector<int> ids = equipment()->SelEquipmentsByType(m_site, any);
    std::erase_if(ids, [](int id) { return !equipment()->getKind(id).isReal(); });
    int highest = player().level;
    if (!GuideController::share()->isInTutorial())
    {
        // Searches from the back, which finds the nearest higher level only because the ids come
        // with the highest level first. For a player of level 12 and levels 30, 20, 15, 10 and 5,
        // it stops at 15; then 30 and 20 go, and 15, 10 and 5 stay. In the tutorial the limit
        // remains 12, so 15 goes too.
        const auto next =
            std::find_if(ids.rbegin(), ids.rend(), [&](int id) { return levelOf(id) > highest; });
        if (next != ids.rend())
            highest = levelOf(*next);
    }
    std::erase_if(ids, [&](int id) { return levelOf(id) > highest; });
    return ids;
}

void EquipmentListView::moveTutorialPieceUp()
{
    const std::string step = GuideController::share()->getCurGuideID();
    const auto piece = std::ranges::find(m_equipIds, tutorialPiece);
    // Moves the piece to the front and keeps the order of the others: A, B, piece, C becomes
    // piece, A, B, C. getGuideNode looks only at the first row, so the piece has to be there.
    if ((step == "3110500" || step == "3110600") && piece != m_equipIds.end())
        std::rotate(m_equipIds.begin(), piece, piece + 1);
}

bool EquipmentListView::isInForging(int index) const
{
    const int qid = QueueController::getInstance()->getMinTimeQidByType(QueueInfo::forging);
    const QueueInfo* job = qid == QueueController::noQueue ? nullptr : QueueController::getQueue(qid);
    // Has to agree with the test in EquipmentListCell::update, which also ignores the last digit;
    // otherwise a row laid out for forging would hide its progress at once.
    return job && QueueController::getItemId(job->key) / 10 == m_equipIds[index] / 10;
}

void EquipmentListView::refreshData(RefObject* data)
{
    constexpr int siteKeys = 6;
    constexpr int materialKeys = 9;
    // Data of another type change no key, and the rows are then selected by the stored ones.
    if (const auto* choice = dynamic_cast<ValueDict*>(data))
    {
        choice->read("weapId", m_siteKey);
        choice->read("mateId", m_mateId);
    }
    // Keys count from 1, sites from 0, so key 6 gives site 5; a key out of range, such as 0,
    // leaves the site open.
    const int site = m_siteKey >= 1 && m_siteKey <= siteKeys ? m_siteKey - 1 : any;
    // Materials lie ten ids apart, the number of variants that EquipmentCreateView::listMaterials
    // tries: key 3 gives firstMaterial + 20.
    const int material =
        m_mateId >= 1 && m_mateId <= materialKeys ? ItemId::firstMaterial + 10 * (m_mateId - 1) : any;
    // The selection is taken as it comes, without the level limit that onEnter applies.
    m_equipIds = equipment()->SelEquipmentsByType(site, material);
    m_tabView->reloadInPlace();
}

Node* EquipmentListView::getGuideNode(const std::string& key)
{
    // Gives null unless the first row is shown, holds the tutorial piece and has its forge button
    // visible, so the guide is never pointed at another piece.
    auto* row = key == "FR2_1" ? dynamic_cast<EquipmentListCell*>(m_tabView->shownCell(0)) : nullptr;
    Button* button = row && row->getItemId() == tutorialPiece ? row->getForgeBtn() : nullptr;
    return button && button->isVisible() ? button : nullptr;
}
