/*
 * Lets zombies walk along routes from a file, and kills them on a tap or when a building strikes.
 * Both the server's answer and the clock in update lead through createRandomZombie to
 * createNewZombie, which lists the clip in m_zombies and starts its actions. Those actions call
 * checkAnimStatus at the start of each leg to choose the frames. kill takes the clip off the list
 * at once, but it remains a child for the second it takes to fall, until removeZombie. So
 * m_zombies means those that walk, while the child count and m_markedIndex include the falling
 * ones.
 */
#include "controller/CityZombieController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCMathUtils.h"
#include "Ext/CCRapidXMLParser.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/NumberLists.h"
#include "Ext/QBMovieClip.h"
#include "Ext/ScalarIn.h"
#include "Net/command/CityZombieCommands.h"
#include "controller/FunBuildController.h"
#include "controller/GuideController.h"
#include "controller/SceneController.h"
#include "controller/SoundController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/draw/TextureCache.h"
#include "model/GlobalData.h"
#include "scene/cropscene/ImperialScene.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <utility>

namespace
{
constexpr int markerTag = -1001;
constexpr int ringTag = -1000;
constexpr int handTag = 222;
constexpr int firstResourceSlot = 26;
constexpr int mostAtOnce = 100; // whatever the server says
constexpr const char* walkingDown = "_S_move_%d.png";

CityZombieController* instance = nullptr;

// Callers use the result as an index, so count must not be 0: createRandomZombie checks for empty
// lists first, and a planned route has at least two points.
int random(size_t count)
{
    return GlobalData::shared()->random.nextInt(0, static_cast<int>(count));
}

/** "x,y|x,y" */
CityZombieController::Path readPath(const std::string& text)
{
    CityZombieController::Path path;
    // For example, 120,80|200,80 gives two points. A part without a comma, or with nothing before
    // it, is skipped.
    for (const std::string& point : CCCommonUtils::splitString(text, "|"))
        if (const size_t comma = point.find(','); comma != std::string::npos && comma > 0)
            path.emplace_back(static_cast<float>(wholeOf(point)),
                              static_cast<float>(wholeOf(point.c_str() + comma + 1)));
    return path;
}

float distance(const Point& from, const Point& to)
{
    return std::hypot(to.x - from.x, to.y - from.y);
}

// Carries the step inside the pointer itself, so there is nothing to free. intptr_t keeps the
// sign, which checkAnimStatus needs to tell the way back.
void* boxed(int step)
{
    return reinterpret_cast<void*>(static_cast<intptr_t>(step));
}

struct Gait
{
    const char* frames;
    bool mirrored;
    Point ringOfFirst; // of "zombie1"; the others are smaller
    Point ring;
};

/** By the way's direction: degrees from the right, against the clock. */
const Gait& gaitTo(int angle)
{
    // There are no frames of their own for the right; those for the left are mirrored.
    static constexpr Gait right{"_W_move_%d.png", true, {120, 200}, {100, 160}};
    static constexpr Gait up{"_N_move_%d.png", false, {80, 200}, {70, 160}};
    static constexpr Gait left{"_W_move_%d.png", false, {80, 200}, {70, 170}};
    static constexpr Gait down{walkingDown, false, {80, 200}, {70, 160}};
    // Expects 0 to 359. Right spans the zero point, from 315 up to 44, so it is tested first; then
    // 45 to 134 is up, 135 to 224 left, and the rest down.
    if (angle < 45 || angle >= 315)
        return right;
    return angle < 135 ? up : angle < 225 ? left : down;
}

void mark(Node* zombie, bool visible)
{
    if (Node* marker = zombie ? zombie->getChildByTag(markerTag) : nullptr)
        marker->setVisible(visible);
}
} // namespace

CityZombieController* CityZombieController::create()
{
    return createWith<CityZombieController>(&CityZombieController::init);
}

CityZombieController* CityZombieController::shared()
{
    return instance;
}

CityZombieController::CityZombieController()
{
    // The newest city takes over, even while the one before it still exists.
    instance = this;
    auto* notices = CCSafeNotificationCenter::sharedNotificationCenter();
    notices->addObserver(this, &CityZombieController::playClickZombieReward, zombieReward);
    notices->addObserver(this, &CityZombieController::createCityZombie, zombieInfo);
    notices->addObserver(this, &CityZombieController::attackZombie, attackZombieNotice);
}

CityZombieController::~CityZombieController()
{
    if (instance == this) // the next city may be there already
        instance = nullptr;
    for (const char* notice : {zombieReward, zombieInfo, attackZombieNotice})
        CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(this, notice);
}

bool CityZombieController::init()
{
    CCLoadSprite::doResourceByWorldIndex(5, true);
    setCleanFunction([] { TextureCache::shared()->removeUnusedTextures(); });
    loadConfig();
    return Node::init();
}

void CityZombieController::loadConfig()
{
    constexpr const char* file = "local/zombie_event.xml";
    CCRapidXMLParser* table = CCRapidXMLParser::parseWithFile(file, file);
    m_table = table;
    // m_table holds the parser from here on, so the reference from parsing is given back. The
    // dictionaries read below come from this table.
    table->release();
    const ValueDict* items = m_table->getGroupByKey("zombie_event");
    const ValueDict* settings = items->dict("1000");
    const auto list = [settings](const char* key)
    { return CCCommonUtils::splitString(settings->getText(key), ","); };
    m_delay = settings->getInt("delay");
    // A negative number would turn into a huge one as size_t and lift the limit, so it becomes 0.
    m_most = static_cast<size_t>(std::max(settings->getInt("total_zombie"), 0));
    m_soundRate = static_cast<float>(settings->getInt("sound_rate"));
    m_interval = settings->getText("nextborndelay");
    // Types and speeds belong together by position: the third type walks at the third speed.
    m_types = list("resource");
    m_speeds = numbersOf(settings->getText("speed"), ",");
    m_routes = readPaths(items, settings->getText("road"));
    m_areas = readPaths(items, settings->getText("area"));
    for (const std::string& id : list("road"))
        if (const ValueDict* route = items->getDict(id); route && !route->getText("action").empty())
            m_actions.push_back(route->getText("action"));
    (new CityZombieInfoCommand)->sendAndRelease();
}

/** In the order of their ids. */
std::vector<CityZombieController::Path> CityZombieController::readPaths(const ValueDict* items,
                                                                        const std::string& ids) const
{
    // Ids are sorted as text, so "10" comes before "9". Route and area numbers elsewhere are
    // positions in this order; ids without an item or without points take up no number.
    std::map<std::string, Path> sorted;
    for (const std::string& id : CCCommonUtils::splitString(ids, ","))
        if (const ValueDict* item = items->getDict(id); item && !item->getText("position").empty())
            sorted[id] = readPath(item->getText("position"));
    std::vector<Path> paths;
    for (const auto& [id, path] : sorted)
        paths.push_back(path);
    return paths;
}

void CityZombieController::onEnter()
{
    Node::onEnter();
    scheduleUpdate();
}

void CityZombieController::onExit()
{
    for (const auto& [clip, path] : m_zombies)
    {
        clip->stop();
        clip->stopAllActions();
    }
    unscheduleUpdate();
    Node::onExit();
}

// Coming

void CityZombieController::update(float seconds)
{
    Node::update(seconds);
    // Both clocks stand still during the tutorial.
    if (GuideController::share()->isInNewGuide())
        return;
    m_elapsed += seconds;
    m_untilNextOne -= seconds;
    // The countdown starts at 0, so the first zombie comes as soon as the delay is over. While the
    // limit is reached it goes on below 0, so the next one comes in the first update after a place
    // is free.
    if (m_untilNextOne >= 0.001 || m_elapsed <= m_delay || m_zombies.size() >= m_most)
        return;
    // Set before the attempt, so that a failed one waits out the interval too. The file's text is
    // read anew for each zombie.
    m_untilNextOne = wholeOf(m_interval);
    if (createRandomZombie() && m_markedIndex == -1 && m_zombies.size() == 1)
    {
        m_markedIndex = 0;
        setZombieButtomIsVisiable(true);
    }
}

/** Once: the answer that the city before this one asked for may come, too. */
void CityZombieController::createCityZombie(RefObject* /*object*/)
{
    // Needs setZombieCount before the notice. The first notice creates that many, at most 100: 250
    // becomes 100. Later ones create none. The file's own limit is not applied here; it holds back
    // the clock alone.
    const int count = std::exchange(m_haveServersCome, true) ? 0 : std::min(m_zombieCount, mostAtOnce);
    for (int i = 0; i < count; ++i)
        createRandomZombie();
}

/** False when the file has no way or no speed for it. */
bool CityZombieController::createRandomZombie()
{
    if (m_types.empty() || m_routes.empty())
        return false;
    const size_t type = random(m_types.size());
    const size_t route = random(m_routes.size());
    // walk divides by the speed and needs two points for a leg, so other values end here.
    if (type >= m_speeds.size() || m_speeds[type] <= 0 || m_routes[route].size() < 2)
        return false;
    createNewZombie(m_types[type], static_cast<int>(route), m_speeds[type]);
    return true;
}

void CityZombieController::createNewZombie(const std::string& type, int route, int speed)
{
    const Path& way = m_routes[route];
    const bool paces = route < static_cast<int>(m_actions.size()) && m_actions[route] == "move";
    QBMovieClip* clip = QBMovieClip::create();
    // Tag and name are more than labels: checkAnimStatus reads the route from the tag and the
    // beginning of the frame names from the name.
    clip->setTag(route);
    clip->setName(type);
    addChild(clip);
    clip->setAnchorPoint({0.5f, 0.5f});
    // Must come before walk, as checkAnimStatus uses the marker and its ring without a check.
    addMarker(clip);
    const Path path = paces ? planPacing(way) : way;
    // Listed before walk, because checkAnimStatus ignores clips that it can't find in the list.
    m_zombies.emplace_back(clip, path);
    clip->setPosition(path[0]);
    // For a pacing zombie the stored path is longer than the walked part. As the walked points are
    // its first ones, a step number fits both.
    walk(clip, std::vector(path.begin(), path.begin() + static_cast<int>(way.size())), speed, paces);
    LOG_INFO("%s at %.0f,%.0f, speed %d, next in %.1f s", type.c_str(), way[0].x, way[0].y, speed,
             m_untilNextOne);
}

/**
 * From some point of the route to one of its ends, to the other, and back. Only the first points are walked,
 * there and back: as many as the route has.
 */
CityZombieController::Path CityZombieController::planPacing(const Path& route) const
{
    const int count = static_cast<int>(route.size());
    const int start = random(count);
    Path path;
    // Adds both ends, in either direction. With four points and a start at 1, the first branch
    // gives 1,0,0,1,2,3,2,1, of which 1,0,0,1 is walked; the second gives 1,2,3,2,1,0,0,1, of
    // which 1,2,3,2 is walked.
    const auto go = [&](int from, int to)
    {
        const int step = from <= to ? 1 : -1;
        for (int i = from; i != to + step; i += step)
            path.push_back(route[i]);
    };
    if (random(1000) <= 500)
    {
        go(start, 0);
        go(0, count - 1);
        // From the last point there is no way left to go back, and going from count - 2 to it
        // would add points again.
        if (start < count - 1)
            go(count - 2, start);
    }
    else
    {
        go(start, count - 1);
        go(count - 2, 0);
        go(0, start);
    }
    return path;
}

void CityZombieController::walk(QBMovieClip* clip, const Path& path, int speed, bool paces)
{
    std::vector<FiniteTimeAction*> steps;
    const auto go = [&](int step, const Point& from, const Point& to)
    {
        // The callback precedes its move, so the zombie turns before it sets off. The time is
        // distance by speed: 300 points at speed 60 take 5 seconds.
        steps.push_back(NodeDataCallback::create(this, &CityZombieController::checkAnimStatus, boxed(step)));
        steps.push_back(MoveTo::create(distance(from, to) / static_cast<float>(speed), to));
    };
    const int count = static_cast<int>(path.size());
    for (int i = 1; i < count; ++i)
        go(i, path[i - 1], path[i]);
    // The way back has negative numbers: four points give the steps 1, 2, 3, -2, -1, 0. One that
    // doesn't pace has no way back; its sequence runs once and it stays at its last point.
    for (int i = count - 2; paces && i >= 0; --i)
        go(-i, path[i + 1], path[i]);
    Sequence* way = Sequence::create(steps);
    clip->runAction(paces ? static_cast<Action*>(RepeatForever::create(way)) : way);
}

/** Turns a zombie to its next point: to `step`, or back to -`step`. */
void CityZombieController::checkAnimStatus(Node* node, void* data)
{
    const int step = static_cast<int>(reinterpret_cast<intptr_t>(data));
    const auto zombie = std::ranges::find(m_zombies, node, &Zombie::first);
    if (zombie == m_zombies.end())
        return;
    const auto& [clip, path] = *zombie;
    clip->stop();
    clip->setFPS(3);
    const int route = clip->getTag();
    const bool attacks = route < static_cast<int>(m_actions.size()) && m_actions[route] == "attack";
    // On its last leg an attacker shows the frames for walking down, whatever the direction.
    if (attacks && step == static_cast<int>(path.size()) - 1)
        clip->setAnimFrames(clip->getName() + walkingDown, 0, 8);
    else
    {
        // Step 0 belongs to the way back, as the way there starts at 1. So step 2 goes from point
        // 1 to 2, step -2 from 3 to 2, and step 0 from 1 to 0.
        const Point& from = path[step > 0 ? step - 1 : 1 - step];
        const Point& to = path[std::abs(step)];
        // Brings negative angles into the range that gaitTo expects: -90 becomes 270, which is
        // down.
        const Gait& gait = gaitTo((static_cast<int>(CCMathUtils::getAngle(from, to)) + 360) % 360);
        clip->setAnimFrames(clip->getName() + gait.frames, 0, 8);
        clip->setFlipX(gait.mirrored);
        const std::string& type = clip->getName();
        Node* ring = clip->getChildByTag(markerTag)->getChildByTag(ringTag);
        if (type == "zombie1")
            ring->setPosition(gait.ringOfFirst);
        else if (type == "zombie2" || type == "zombie3")
            ring->setPosition(gait.ring);
    }
    clip->play();
}

void CityZombieController::addMarker(QBMovieClip* clip)
{
    Node* marker = Node::create();
    // The marker is flattened, not the ring: the ring turns inside it, so the ellipse stays level
    // instead of turning along.
    marker->setScaleY(0.5f);
    marker->setVisible(false);
    Sprite* ring = CCLoadSprite::createSprite("zombie_zhuanquan.png");
    ring->setAnchorPoint({0.5f, 0.5f});
    ring->runAction(RepeatForever::create(RotateBy::create(2, 180)));
    marker->addChild(ring, ringTag, ringTag);
    clip->addChild(marker, markerTag, markerTag);
}

// Going

bool CityZombieController::onClick(Touch* touch)
{
    if (!touch)
        return false;
    const Point place = convertTouchToNodeSpace(touch);
    const auto hit = std::ranges::find_if(m_zombies, [&place](const Zombie& zombie)
                                          { return zombie.first->boundingBox().containsPoint(place); });
    if (hit == m_zombies.end())
        return false;
    QBMovieClip* clip = hit->first;
    // The guide shows the ring on all walkers. It must end before the next line reads the ring, or
    // each zombie would seem to be the marked one.
    if (m_guideOn)
        doGuide(false);
    // Has to be read before kill, which hides the marker.
    m_clickedWasMarked = clip->getChildByTag(markerTag)->isVisible();
    kill(clip);
    (new CityZombieClickCommand)->sendAndRelease();
    // Kept for playClickZombieReward, which lets the reward fly from this clip when the notice
    // comes.
    m_lastClicked = clip;
    return true;
}

/** It can't be hit again while it falls. */
void CityZombieController::kill(QBMovieClip* clip)
{
    mark(clip, false);
    clip->stop();
    // Ends the walk before the removal below is set up; in the other order it would stop the
    // removal as well.
    clip->stopAllActions();
    clip->setAnimFrames("die_%d.png", 0, 14);
    clip->setLoopCount(1);
    // Fourteen frames at 14 a second last one second, just as long as the delay before
    // removeZombie. Change them together.
    clip->setFPS(14);
    clip->play();
    clip->runAction(Sequence::create(DelayTime::create(1),
                                     NodeCallback::create(this, &CityZombieController::removeZombie)));
    // This invalidates iterators into the list, so both callers take the clip out of theirs before
    // they call kill.
    std::erase_if(m_zombies, [clip](const Zombie& zombie) { return zombie.first == clip; });
}

void CityZombieController::removeZombie(Node* node)
{
    LOG_INFO("a zombie is gone");
    if (auto* clip = dynamic_cast<QBMovieClip*>(node))
        clip->stop();
    node->stopAllActions();
    removeChild(node);
    if (m_clickedWasMarked)
    {
        // Drawn after removeChild, so the ring can't go to the zombie that has just left. Without
        // children the index is -1 and nothing is marked.
        m_markedIndex = getRandomIndxe();
        setZombieButtomIsVisiable(true);
    }
    // Lets update give the ring to the next first zombie.
    if (getChildrenCount() == 0)
        m_markedIndex = -1;
}

void CityZombieController::playClickZombieReward(RefObject* /*object*/)
{
    ImperialScene* city = SceneController::getInstance()->getImperialScene();
    if (city && m_lastClicked)
        city->onFlyOutPutZombie(m_lastClicked, FunBuildController::lumberMill, m_zombieRewardNum);
}

/** A building kills at most one, on its own ground. */
void CityZombieController::attackZombie(RefObject* slotObject)
{
    const int slot = numberIn(slotObject);
    // Slots count from 26, areas from 0: slot 28 strikes in area 2. Slots outside the list do
    // nothing.
    const int area = slot - firstResourceSlot;
    if (area < 0 || area >= static_cast<int>(m_areas.size()))
        return;
    const auto hit =
        std::ranges::find_if(m_zombies, [&](const Zombie& zombie)
                             { return pointInRegion(zombie.first->getPosition(), m_areas[area]); });
    if (hit == m_zombies.end())
        return;
    QBMovieClip* clip = hit->first;
    kill(clip);
    // The draw is 0 to 19. A rate of 100 gives 1, which the draws 0 and 1 satisfy, so the sound
    // plays two times in twenty.
    if (m_soundRate / 100 >= static_cast<float>(lrand48() % 20))
        SoundController::sharedSound()->playEffects("Bastionshot");
    // The clip can still be used here, as it remains a child until its fall is over.
    if (ImperialScene* city = SceneController::getInstance()->getImperialScene())
        city->onFlyOutPutZombieToBuild(clip, slot, FunBuildController::lumberMill, 10);
}

bool pointInRegion(const Point& point, const std::vector<Point>& polygon)
{
    // Counts the edges to the right of the point; an odd number means inside. In a square from 0,0
    // to 10,10 the point 5,5 has the edge at x = 10 to its right but not the one at x = 0, so it
    // is inside. An empty polygon contains nothing.
    bool isInside = false;
    for (size_t i = 0; i < polygon.size(); ++i)
    {
        const Point& a = polygon[i];
        const Point& b = polygon[(i + 1) % polygon.size()];
        // The lower end of an edge belongs to it, the upper doesn't, so a corner shared by a
        // rising pair of edges counts once. Level edges are left out, which also keeps the
        // division below from dividing by 0.
        if (a.y == b.y || point.y < std::min(a.y, b.y) || point.y >= std::max(a.y, b.y))
            continue;
        const double x = static_cast<double>(point.y - a.y) * (b.x - a.x) / (b.y - a.y) + a.x;
        if (x > point.x)
            isInside = !isInside;
    }
    return isInside;
}

// The ring at the feet of one of them

/** The last one never gets it, unless it is alone. */
int CityZombieController::getRandomIndxe() const
{
    const int count = getChildrenCount();
    if (count == 0)
        return -1;
    // With five children a draw of 0.9 gives 3.6 and so index 3; a single child gets 0.
    return static_cast<int>(static_cast<float>(count - 1) * static_cast<float>(drand48()));
}

Node* CityZombieController::markedChild() const
{
    // The index may lie beyond the end once children have gone; the result is then null, which
    // mark accepts.
    const bool isThere = m_markedIndex >= 0 && m_markedIndex < getChildrenCount();
    return isThere ? getChildren()[m_markedIndex] : nullptr;
}

void CityZombieController::setZombieButtomIsVisiable(bool visible)
{
    mark(markedChild(), visible);
}

// A hand points at one of them

Point CityZombieController::getZombiePos()
{
    // More than a getter: it arms the guide, so that the next hit in onClick ends it. Without a
    // marked zombie the position is 0,0.
    m_guideOn = true;
    const Node* marked = markedChild();
    return marked ? marked->getPosition() : Point();
}

void CityZombieController::doGuide(bool on)
{
    Node* marked = markedChild();
    // Switching on shows the ring on all walkers; switching off spares the marked one, whose ring
    // belongs to it without the guide too.
    for (const auto& [clip, path] : m_zombies)
        if (on || clip != marked)
            mark(clip, on);
    if (!on)
    {
        if (marked)
            marked->removeChildByTag(handTag);
        m_guideOn = false;
        return;
    }
    Sprite* hand = CCLoadSprite::createSprite("UI_hand.png");
    hand->setPosition(120, 150);
    // Half a second out and half a second back by the same amount, so the hand doesn't drift.
    hand->runAction(RepeatForever::create(
        Sequence::create(MoveBy::create(0.5f, {30, 50}), MoveBy::create(0.5f, {-30, -50}))));
    if (marked)
        marked->addChild(hand, handTag, handTag);
}

bool CityZombieController::getIsHasZombie()
{
    // A falling zombie still counts until removeZombie takes it away.
    return getChildrenCount() > 0;
}
