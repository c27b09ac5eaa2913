/*
 * Builds one special building or closed zone from its layout and spreads its pieces over the
 * city's shared layers. initSpeBuild picks the layout by id, loads it and makes loose nodes for
 * titles, bubbles and effects, which addLook fills. Those nodes get their parent in setNamePos,
 * which stores the position, hangs them in the layer and moves the pictures into the batches. From
 * then on the pieces no longer hang below this node, so onBuildDelete has to collect them.
 * onPlayUnlock and playFadeOut open a zone, while onEnter and onExit add and remove the notices by
 * id.
 */
#include "scene/cropscene/SpeBuild.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/QJSkeletonBatchLayer.h"
#include "controller/FriendsController.h"
#include "controller/FunBuildController.h"
#include "controller/GoldExchangeController.h"
#include "controller/InvitedFriendsListController.h"
#include "controller/LocalController.h"
#include "controller/LotteryController.h"
#include "controller/ParticleController.h"
#include "controller/PortActController.h"
#include "controller/SceneController.h"
#include "controller/ToolController.h"
#include "controller/TrainDragonController.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Texture.h"
#include "model/GlobalData.h"
#include "model/ServerDay.h"
#include "scene/cropscene/CitySigns.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/Person.h"
#include "scene/cropscene/SpeBuildState.h"
#include "view/popup/alliance/AllianceIntroTip.h"
#include "view/shapes/Particles.h"

#include <algorithm>
#include <iterator>

// What a special building or a closed zone looks like, and how its pictures come into the city.

namespace
{
constexpr int merchantTipTag = 20000;
constexpr int boardLockTag = 110;
constexpr const char* borderFont = "Arial_Bold_Border.fnt";
constexpr Color3B titleColour{255, 198, 0};

struct Look
{
    int id;
    const char* layout;
};
// An id without a row here is treated by initSpeBuild as a closed zone and gets a lock and a
// wasteland layout, so a new building needs its row.
constexpr Look looks[] = {
    {SpeBuild::militaryFlag, "military_flag"},
    {SpeBuild::eventHall, "pichd_2"},
    {SpeBuild::goldMine, "piclongdong_2"},
    {SpeBuild::mailbox, "Mail"},
    {SpeBuild::tavern, "picjiuguan_2"},
    {SpeBuild::christmasTree, "ChristmasTree"},
    {SpeBuild::constructionNotice, "CityBuild_Open"},
    {SpeBuild::merchant, "picMerchante"},
    {SpeBuild::monthCardShip, "Empty"},
    {SpeBuild::lottery, "piclotteryBuild_2"},
    {SpeBuild::cargoShip, "picCargo"},
    {SpeBuild::brotherhood, "picxiongdihui"},
    {SpeBuild::tent, "picZhangpeng"},
    {SpeBuild::dragonBattle, "picxiongdihui"},
    {SpeBuild::worldTaskBoard, "picWorldTask"},
    {SpeBuild::monthCardBuilding, "picMonthCard"},
    {SpeBuild::titans, "picdixiacheng"},
    {SpeBuild::dragonTraining, "traindragon"},
};

/** The layout of a zone, where light invites to open it, and where leaves fly when it opens. */
struct Zone
{
    int id;
    const char* suffix;
    // Offsets from the zone's corner. A row that leaves them out keeps these values: 9994 has one
    // light at (220, 210), and 9995 moves its light but keeps the leaves at (270, 210).
    std::vector<Point> lights = {{220, 210}};
    Point leaves = {270, 210};
};
const Zone zones[] = {
    {9992, "_1", {{250, 270}, {90, 130}}, {170, 210}},
    {9993, "_2", {{370, 210}, {70, 150}}},
    {9994, "_3"},
    {9995, "_4", {{170, 180}}},
    {9996, "_5"},
    {9990, "_6"},
    {9980, "_6"},
    {9981, "_9"},
    {9982, "_10"},
    {9983, "_11"},
    {9984, "_12"},
    {9985, "_13"},
    {9986, "_14"},
};

// Null for an id that is no zone, which is the normal answer for a building; each caller here
// tests for it.
const Zone* zoneOf(int id)
{
    const Zone* zone = std::ranges::find(zones, id, &Zone::id);
    return zone == std::end(zones) ? nullptr : zone;
}
} // namespace

SpeBuild* SpeBuild::create(int id)
{
    return createWith<SpeBuild>(&SpeBuild::initSpeBuild, id);
}

SpeBuild::~SpeBuild() = default;

bool SpeBuild::initSpeBuild(int id)
{
    // Must be set before the layout is loaded, since onAssignCCBMemberVariable decides by it which
    // names to bind.
    m_buildId = id;
    m_sprites = ValueArray::create();
    m_blendSprites = ValueArray::create();
    m_mainNode = Node::create();
    addChild(m_mainNode);

    const Look* look = std::ranges::find(looks, id, &Look::id);
    std::string layout = look == std::end(looks) ? "" : look->layout;
    if (id == dragonTraining)
        m_dragonIndex = 1;
    if (layout.empty())
    {
        const Zone* zone = zoneOf(id);
        // The name is put together from picture style, zone suffix and readiness: zone 9993 in
        // style 3 gives "wasteland_3_2", and "wasteland_3_2_2" once the castle is high enough.
        layout = "wasteland_";
        if (zone)
            layout += std::to_string(GlobalData::shared()->buildingPicStyle) + zone->suffix;
        m_canUnlock = FunBuildController::getInstance()->getMainCityLv() >= openingLevel();
        if (m_canUnlock)
            layout += "_2";
        // The lock stays without a parent here; setNamePos hangs it into the lock batch. It is
        // loaded without an owner, so its named nodes are not offered to this building for
        // binding.
        m_lockNode = Node::create();
        m_lockNode->setAnchorPoint(Point(0.5f, 0.5f));
        CCBLoadFile(m_canUnlock ? "Building_Lock" : "Building_unLock", m_lockNode, nullptr);
        m_lockNode->setScale(1.5f);
    }
    CCBLoadFile(layout.c_str(), m_mainNode, this);
    if (m_touchNode)
    {
        // The size is twice the way to the middle of the touch area, so that centre() falls on
        // that middle. A touch node at x 40, 200 wide and unscaled, gives 2 * (40 + 100) = 280,
        // with the centre at 140.
        const Size size = m_touchNode->getContentSize();
        m_width =
            static_cast<int>(2 * (m_touchNode->getPositionX() + size.width * m_touchNode->getScaleX() / 2));
        m_height =
            static_cast<int>(2 * (m_touchNode->getPositionY() + size.height * m_touchNode->getScaleY() / 2));
    }
    setContentSize(Size(static_cast<float>(m_width), static_cast<float>(m_height)));
    setAnchorPoint({});
    // These must exist before addLook, which hangs labels, bubbles and effects in them.
    for (CCSafeObject<Node>* node :
         {&m_baseNode, &m_topNode, &m_popNode, &m_popTouchNode, &m_titleNode, &m_stateNode, &m_skeletonNode})
        *node = Node::create();
    addLook();
    return true;
}

bool SpeBuild::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    MemberBindings bindings = bindMembers(this, target, name, node);
    bindings.MEMBERS(m_touchNode, m_signNode, m_spr, m_guideNode).asFamily("m_particle", m_smokeNodes);
    if (m_buildId == worldTaskBoard)
        bindings.MEMBERS(m_taskTipsNode, m_inCompleteNode, m_talkTipsNode, m_acceptCnt);
    if (m_buildId == dragonTraining)
        bindings.MEMBERS(m_dragonSprite);
    if (m_buildId == militaryFlag)
        bindings.MEMBERS(m_militaryNode);
    return bindings;
}

/** Of the castle. */
int SpeBuild::openingLevel() const
{
    const auto& records = FunBuildController::getInstance()->m_bigTiles;
    const auto record = records.find(m_buildId);
    // A zone without a record needs level 0, so initSpeBuild takes it as ready to be opened.
    return record == records.end() ? 0 : record->second.lv;
}

// What single buildings have besides their layout

void SpeBuild::addLook()
{
    switch (m_buildId)
    {
    case eventHall:
        addEventHallLook();
        break;
    case goldMine:
        addMineLook();
        break;
    case tavern:
        ::addParticles(m_topNode, "BaoZangGlow_", 2, Point(40, 15));
        // Run once by hand, because a notice sent before the observer was added would be missed.
        dailyQuestCallBack(nullptr);
        schedule(&SpeBuild::onShowTextAni2, 1);
        CCSafeNotificationCenter::sharedNotificationCenter()->addObserver(this, &SpeBuild::dailyQuestCallBack,
                                                                          LotteryController::dailyReward);
        break;
    case merchant:
        addMerchantLook();
        break;
    case monthCardShip:
        addShipLook();
        break;
    case worldTaskBoard:
        // Up to castle level 5 the board carries a lock and is checked every second; from level 6
        // on it gets neither.
        if (FunBuildController::getInstance()->getMainCityLv() > 5)
            break;
        if (m_spr)
        {
            Sprite* lock = CCLoadSprite::createSprite("build_lock.png");
            const Size size = m_spr->getContentSize();
            // Cancels the scale of the board, which the lock inherits as its child: on a board
            // scaled to 0.5 the lock gets 2 and appears in its own size.
            lock->setScale(1 / m_spr->getScale());
            lock->setPosition(size.width / 2, size.height / 2);
            m_spr->addChild(lock, 0, boardLockTag);
        }
        schedule(&SpeBuild::checkUnlockWolrdTask, 1);
        break;
    case dragonTraining:
        schedule(&SpeBuild::addDragonBuildState, 1);
        m_skeletonLayer = QJSkeletonBatchLayer::create();
        m_skeletonNode->addChild(m_skeletonLayer);
        break;
    default:
        break;
    }
}

void SpeBuild::addEventHallLook()
{
    const Point place(43, 100);
    NineSprite* bubble = CCLoadSprite::createScale9Sprite("feedback_head.png");
    // Stretched in nine parts, so that the corners keep their shape at 250 by 170.
    bubble->setInsets({5, 5, 10, 10});
    bubble->setAnchorPoint(Point(0.5f, 0.5f));
    bubble->setContentSize(Size(250, 170));
    bubble->setPosition(place);
    m_popNode->addChild(bubble, 1);
    Sprite* arrow = CCLoadSprite::createSprite("feedback_head1.png");
    // The bubble reaches from y 15 to 185. The arrow's middle lands at (87, 7), just below the
    // lower edge and right of the centre, and its higher order draws it over the bubble.
    arrow->setPosition(place + Point(44, -93));
    m_popNode->addChild(arrow, 2);

    Sprite* frame = CCLoadSprite::createSprite("biaotikuangHD.png");
    frame->setPosition(-30, 65);
    m_titleNode->addChild(frame);
    m_titleLabel = CCLabelQJTTF::create(localText("133000"), 20);
    m_titleLabel->setFntFile(borderFont);
    m_titleLabel->setColor(titleColour);
    m_titleLabel->setAnchorPoint(Point(0.5f, 0.5f));
    m_titleLabel->setPosition(-30, 67);
    m_titleNode->addChild(m_titleLabel);

    m_activityLabel = CCLabelQJ::create();
    m_activityLabel->setDimensions(Size(210, 180));
    m_activityLabel->setColor({108, 58, 25});
    m_activityLabel->setAnchorPoint(Point(0, 0.5f));
    m_activityLabel->setPosition(CCCommonUtils::getLanguage() == "ar" ? Point(-62, 80) : Point(-59, 100));
    m_popNode->addChild(m_activityLabel, 5);

    schedule(&SpeBuild::onShowTextAni, 1);
    m_popNode->setVisible(false);
    m_popSeconds = 121; // so that the first line shows at once
    onShowTextAni(0);
}

void SpeBuild::addMineLook()
{
    m_mineLabel = CCLabelQJ::create(localText("107000"), 24);
    m_mineLabel->setFntFile(borderFont);
    m_mineLabel->setColor(titleColour);
    m_mineLabel->setAnchorPoint(Point(0.5f, 0.5f));
    m_mineLabel->setPosition(-130, -100);
    m_popNode->addChild(m_mineLabel);
    m_mineLockSprite = CCLoadSprite::createSprite("build_lock.png");
    m_mineLockSprite->setPosition(-130, -20);
    m_mineLockSprite->setScale(2);
    m_mineGoldNode = Node::create();
    m_mineGoldNode->setPosition(-130, -80);
    Sprite* bubble = CCLoadSprite::createSprite("res_btn.png");
    bubble->setPosition(0, 40);
    m_mineGoldNode->addChild(bubble);
    Sprite* gold = CCLoadSprite::createSprite("ui_gold.png");
    gold->setPosition(0, 47);
    m_mineGoldNode->addChild(gold);
    // Only a player with gmFlag 1 gets the wobbling bubble and the check every second. For the
    // others the method ends here, with the label in place.
    if (player().gmFlag != 1)
        return;
    wobbleForEver(m_mineGoldNode, 5);
    schedule(&SpeBuild::checkMine, 1);
}

/** He comes, stays until he has been visited, and goes. */
void SpeBuild::addMerchantLook()
{
    enum State
    {
        isNew = 0,
        isKnown = 1,
        isGone = 2
    };
    if (FunBuildController::getInstance()->getMainCityLv() <= 5)
        return;
    const int state = ToolController::getInstance()->getMerchante_state();
    if (state == isGone)
    {
        m_popNode->removeChildByTag(merchantTipTag);
        // handOverPictures reads this flag later and hides the pictures one by one, since in the
        // batch they no longer hang below this node.
        setVisible(false);
    }
    if (state != isNew)
        return;
    // Marked as known before the effects start, so that the next building made for the same visit
    // shows neither the glow nor the tip again.
    ToolController::getInstance()->setMerchante_state(isKnown);
    playTimeline("1");
    ::addParticles(m_topNode, "BaoZangGlow_", 2, Point(0, 10));
    if (m_popNode->getChildByTag(merchantTipTag))
        return;
    AllianceIntroTip* tip = AllianceIntroTip::createAutoAdjust(tipAbove, "", 300, 0);
    if (!tip)
        return;
    tip->setText(localText("104935"));
    tip->setAnimationAndPlay(3, 5);
    tip->setPositionY(50);
    m_popNode->addChild(tip, 0, merchantTipTag);
}

/** What can be tapped, and where its effects go, have numbers in the layout. */
void SpeBuild::addShipLook()
{
    // Child 0 of the layout's root holds the parts: 1 is the ship, 3 the light, and 1 and 2 give
    // the two rectangles. A missing part is passed over and its rectangle stays as it was, so
    // renumbering the layout breaks this without an error.
    Node* root = m_mainNode->getChildrenCount() ? m_mainNode->getChildren().front() : nullptr;
    Node* parts = root ? root->getChildByTag(0) : nullptr;
    if (parts)
    {
        m_shipNode = parts->getChildByTag(1);
        if (auto* light = dynamic_cast<Sprite*>(parts->getChildByTag(3)))
            light->setBlendFunc(BlendFunc::premultiplied);
        for (int i = 0; i < 2; ++i)
        {
            if (const Node* part = parts->getChildByTag(i + 1))
                m_shipRects[i] = Rect(part->getPositionX(), part->getPositionY(),
                                      part->getContentSize().width, part->getContentSize().height);
        }
    }
    addShipPop(BoxedText::create("init"));
}

// Placing

Point SpeBuild::corner() const
{
    // Only meaningful after setNamePos has stored the position; centre() and the effects build on
    // it.
    return {static_cast<float>(m_posX), static_cast<float>(m_posY)};
}

Point SpeBuild::centre() const
{
    return corner() + Point(static_cast<float>(m_width / 2), static_cast<float>(m_height / 2));
}

void SpeBuild::setNamePos(int x, int y, Node* layer, Node* lockBatch, Node* buildBatch, int zOrder,
                          Node* blendBatch)
{
    // Within the layer, bubbles lie above titles, and both lie above the nodes hung in without an
    // order.
    constexpr int titleZ = 10000000;
    constexpr int popZ = 100000000;
    // Stored first, because corner() and centre() below, and the effects after them, work from
    // these values.
    m_posX = x;
    m_posY = y;
    m_layer = layer;
    m_lockBatchNode = lockBatch;
    m_batchNode = buildBatch;
    m_blendBatchNode = blendBatch;
    if (m_lockBatchNode)
    {
        m_lockBatchNode->removeChildByTag(m_buildId); // of this zone's former look
        if (m_lockNode)
        {
            m_lockNode->setPosition(centre());
            m_lockBatchNode->addChild(m_lockNode, 0, m_buildId);
        }
    }
    m_baseNode->setPosition(corner());
    for (Node* node : partsOf(m_topNode, m_popNode, m_titleNode, m_skeletonNode))
        node->setPosition(centre());
    if (m_layer)
    {
        m_layer->addChild(m_baseNode);
        m_layer->addChild(m_topNode);
        m_layer->addChild(m_titleNode, titleZ);
        m_layer->addChild(m_popNode, popZ);
        m_layer->addChild(m_stateNode);
        m_layer->addChild(m_skeletonNode);
    }

    // Two have a batch of their own, which moves with all that is in it.
    const bool hasOwnBatch = m_buildId == tavern || m_buildId == monthCardShip;
    // The corner is applied once, either to the batch or to each picture. With the corner at (300,
    // 200), a picture at (10, 5) moves to (310, 205) in a shared batch; in a batch of its own it
    // stays at (10, 5), and the batch supplies the rest. Doing both would shift the building
    // twice.
    if (hasOwnBatch && m_batchNode)
        m_batchNode->setPosition(corner());
    const int count = handOverPictures(hasOwnBatch ? Point() : corner(), zOrder);
    // The effects need the position and the layer stored above, so they cannot come earlier.
    drowEffectSpr(zOrder, count);
    drowPersonSpr(zOrder, count);
    addSmogParticle(zOrder, count);
    addSpeBuildState();
}

/** The pictures are those of the first node in the layout's root. They keep their order. */
int SpeBuild::handOverPictures(const Point& offset, int zOrder)
{
    Node* root = m_mainNode->getChildrenCount() ? m_mainNode->getChildren().front() : nullptr;
    Node* container = root && root->getChildrenCount() ? root->getChildren().front() : nullptr;
    if (!container || !m_batchNode)
        return 0;
    const auto* blendBatch = dynamic_cast<BlendProtocol*>(m_blendBatchNode);
    // A copy, because taking a picture out changes the container's own list during the loop.
    const std::vector<Node*> pictures = container->getChildren();
    int number = 0;
    for (Node* picture : pictures)
    {
        auto* sprite = dynamic_cast<Sprite*>(picture);
        if (!sprite)
            continue;
        // Holds the sprite while it has no parent; otherwise its removal could free it before the
        // batch takes it over. Removing it without cleanup keeps its running actions.
        const CCSafeObject<Sprite> kept(sprite);
        sprite->removeFromParent(false);
        if (Texture* texture = sprite->getTexture())
            texture->setSmooth(true);
        sprite->moveBy(offset.x, offset.y);
        if (!isVisible())
            sprite->setVisible(false);
        // A picture goes into the blend batch only if it blends exactly as that batch does. Both
        // batches share one count: with zOrder 12 the pictures get 12000, 12001 and so on, which
        // leaves room for 1000 before the numbers of zOrder 13 begin.
        const bool blends = blendBatch && sprite->getBlendFunc() == blendBatch->getBlendFunc();
        (blends ? m_blendBatchNode : m_batchNode)->addChild(sprite, zOrder * 1000 + number++);
        // Pictures 4 and 5 of the month card ship are drawn but not listed, so whatever walks
        // through m_sprites passes over them.
        if (blends)
            m_blendSprites->add(sprite);
        else if (m_buildId != monthCardShip || (sprite->getTag() != 4 && sprite->getTag() != 5))
            m_sprites->add(sprite);
    }
    return number;
}

// Removing this node alone would leave its pieces standing in the city, since setNamePos gave them
// to other parents.
void SpeBuild::onBuildDelete()
{
    if (m_layer)
    {
        for (Node* node : partsOf(m_baseNode, m_topNode, m_popNode, m_titleNode))
            node->removeFromParent();
        removeBuildState();
        if (m_skeletonLayer)
            m_skeletonLayer->removeFromParent();
        m_parVec.clear();
    }
    // Done even without a layer, because the pictures go into the batches independently of it. The
    // cast relies on the lists holding nothing but sprites, as handOverPictures fills them.
    for (ValueArray* sprites : {m_sprites.getObject(), m_blendSprites.getObject()})
    {
        for (RefObject* sprite : *sprites)
            static_cast<Sprite*>(sprite)->removeFromParent();
        sprites->clear();
    }
    for (Person* person : m_persons)
        person->onPersonDelete();
    m_persons.clear();
}

// Effects

void SpeBuild::addParticleToBatch(ParticleSystem* particle)
{
    // Kept together in m_parVec, so that a single clear() in onHideParticle or onBuildDelete
    // covers all effects added this way.
    m_parVec.add(particle, m_layer);
}

// The offset counts from the corner: for zone 9992 at (1000, 600) the first light lands at (1250,
// 870). The place is worked out once, at creation, so a later change of position does not carry
// the effects along.
void SpeBuild::addParticles(const std::vector<std::string>& names, const Point& offset)
{
    for (const std::string& name : names)
        addParticleToBatch(ParticleController::createParticle(name, corner() + offset));
}

void SpeBuild::drowEffectSpr(int /*zOrder*/, int /*spriteCount*/)
{
    const std::vector<std::string> invitation = {"Collection_Loop_3", "Collection_Loop_4"};
    // A zone the castle is too low for gets no light. Otherwise each light is made of two effects,
    // so the two lights of 9992 add four.
    const Zone* zone = m_canUnlock ? zoneOf(m_buildId) : nullptr;
    if (zone)
    {
        for (const Point& light : zone->lights)
            addParticles(invitation, light);
    }
    else if (m_buildId == goldMine)
        addParticles(invitation, {180, 170});
    else if (m_buildId == militaryFlag)
        addParticles({"rw_sg1", "rw_sg2"}, {-4, 146});
    else if (m_buildId == cargoShip)
        addParticles({"DL1", "DL2", "DL3", "DL4"}, {90, 80});
}

void SpeBuild::addSmogParticle(int /*zOrder*/, int /*spriteCount*/)
{
    if (m_buildId < 9981 || m_buildId > 9986)
        return;
    // The chimneys come from the layout, bound under "m_particle". Their positions there serve
    // directly as offsets from the corner.
    for (const Node* chimney : partsOf(m_smokeNodes))
        addParticles({"Fyan_1", "Fyan_3"}, chimney->getPosition());
}

void SpeBuild::onShowParticle()
{
    if (const Zone* zone = zoneOf(m_buildId))
        addParticles({"Leaf"}, zone->leaves);
}

void SpeBuild::onHideParticle()
{
    // Clears everything in m_parVec, the inviting lights as well as the leaves.
    m_parVec.clear();
}

void SpeBuild::showParticalVisible(bool show)
{
    for (ParticleSystem* particles : m_particles)
    {
        particles->setVisible(show);
        // The parent is switched too, since a hidden parent would keep its particles hidden
        // whatever their own flag says.
        if (Node* holder = particles->getParent())
            holder->setVisible(show);
    }
}

// A zone opens

void SpeBuild::onPlayUnlock()
{
    m_canClick = false;
    if (m_lockNode)
    {
        m_lockNode->stopAllActions();
        m_lockNode->setVisible(false);
        m_lockNode->removeFromParent();
        // Forgotten as well as removed, so that another setNamePos does not hang the lock up
        // again.
        m_lockNode = nullptr;
    }
    if (AnimationManager* timelines = getAnimationManager())
    {
        // Set before the timeline starts, so that its end is sure to find playFadeOut, which then
        // has the zone removed.
        timelines->setAnimationCompletedCallback(this, &SpeBuild::playFadeOut);
        timelines->runAnimationsForSequenceId(1);
    }
    onShowParticle();
}

void SpeBuild::playFadeOut()
{
    onHideParticle();
    // The last step, with no member touched after it, so the city can drop this building during
    // the call.
    if (ImperialScene* city = SceneController::getInstance()->getImperialScene())
        city->onRemoveSpeBuild();
}

// On stage

void SpeBuild::onEnter()
{
    CCAniNode::onEnter();
    CCSafeNotificationCenter* centre = CCSafeNotificationCenter::sharedNotificationCenter();
    // Whatever is observed here needs its counterpart under the same id in onExit, or the building
    // would still be told while off stage.
    switch (m_buildId)
    {
    case tent:
        centre->addObserver(this, &SpeBuild::hideNewRDTip, PortActController::newPlayerReward);
        centre->addObserver(this, &SpeBuild::addSpeBuildState, newDay);
        break;
    case brotherhood:
        // onExit removes these two without asking the switch, so a change of it in between leaves
        // no observer behind.
        if (FriendsController::getInstance()->m_friendsEnabled)
        {
            centre->addObserver(this, &SpeBuild::onXiondiGetNewApplyMsg,
                                FriendsController::hasNewFriendApply);
            centre->addObserver(this, &SpeBuild::onXiondiClearApplyMsg,
                                FriendsController::clearNewFriendApply);
        }
        centre->addObserver(this, &SpeBuild::onXiondiClearCanGetInviteReward,
                            InvitedFriendsListController::clearReward);
        centre->addObserver(this, &SpeBuild::onXiondiCanGetInviteReward,
                            InvitedFriendsListController::hasReward);
        break;
    case dragonTraining:
        centre->addObserver(this, &SpeBuild::addSpeBuildState, TrainDragonController::getDragon);
        break;
    case militaryFlag:
        centre->addObserver(this, &SpeBuild::refreshSoldierEff, ImperialScene::updateSoldierEffect);
        // Brings the effect up to date at once, as notices sent while the flag was off stage did
        // not reach it.
        refreshSoldierEff(nullptr);
        break;
    default:
        break;
    }
}

void SpeBuild::onExit()
{
    CCAniNode::onExit();
    const auto forget = [this](std::initializer_list<const char*> notices)
    {
        for (const char* notice : notices)
            CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(this, notice);
    };
    // Not everything ended here was begun in onEnter: the tavern's timer and observer and the
    // dragon timer come from addLook.
    switch (m_buildId)
    {
    case tent:
        forget({PortActController::newPlayerReward, newDay});
        break;
    case tavern:
        unschedule(&SpeBuild::onShowTextAni2);
        forget({LotteryController::dailyReward});
        break;
    case monthCardShip:
        unschedule(&SpeBuild::onShowTextAniShip);
        forget({GoldExchangeController::exchangeInfo, PortActController::loginRewardTaken});
        break;
    case brotherhood:
        forget({FriendsController::hasNewFriendApply, FriendsController::clearNewFriendApply,
                InvitedFriendsListController::clearReward, InvitedFriendsListController::hasReward});
        break;
    case cargoShip:
        forget({PortActController::loginRewardEnd, PortActController::dataInit});
        unschedule(&SpeBuild::showSignEndTime);
        break;
    case dragonTraining:
        forget({TrainDragonController::getDragon});
        unschedule(&SpeBuild::addDragonBuildState);
        break;
    case militaryFlag:
        forget({ImperialScene::updateSoldierEffect});
        break;
    default:
        break;
    }
}
