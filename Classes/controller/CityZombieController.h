#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/node/Node.h"

#include <string>
#include <utility>
#include <vector>

class CCRapidXMLParser;
class QBMovieClip;
class Touch;
class ValueDict;

/**
 * The zombies that walk through the city: the server's at once, then more by the clock. A tap kills one for
 * wood, and so does a resource building now and then. Their ways lie in "local/zombie_event.xml", in the
 * city's coordinates.
 */
class CityZombieController : public Node
{
public:
    // Notices
    static constexpr const char* zombieReward = "zombie_reward";
    static constexpr const char* zombieInfo = "zombieInfo";
    static constexpr const char* attackZombieNotice = "attack_zombie"; // the slot of the building

    using Path = std::vector<Point>;

    static CityZombieController* create();
    /** The one in the city now, or null. */
    static CityZombieController* shared();
    static bool enable() { return true; }
    CityZombieController();
    ~CityZombieController() override;
    bool init() override;

    /** True when a zombie was hit. */
    bool onClick(Touch* touch);

    // A hand points at one of them
    void doGuide(bool on);
    Point getZombiePos();
    bool getIsHasZombie();

    // What the server told last
    virtual int getZombieCount() { return m_zombieCount; }
    virtual void setZombieCount(int count) { m_zombieCount = count; }
    virtual int getZombieRewardNum() { return m_zombieRewardNum; }
    virtual void setZombieRewardNum(int amount) { m_zombieRewardNum = amount; }

    void onEnter() override;
    void onExit() override;
    void update(float seconds) override;

private:
    using Zombie = std::pair<QBMovieClip*, Path>; // a child, and the points between which it walks

    void loadConfig();
    std::vector<Path> readPaths(const ValueDict* items, const std::string& ids) const;

    // Coming
    void createCityZombie(RefObject* object);
    bool createRandomZombie();
    void createNewZombie(const std::string& type, int route, int speed);
    Path planPacing(const Path& route) const;
    void walk(QBMovieClip* clip, const Path& path, int speed, bool paces);
    void checkAnimStatus(Node* node, void* step);
    void addMarker(QBMovieClip* clip);

    // Going
    void kill(QBMovieClip* clip);
    void removeZombie(Node* node);
    void playClickZombieReward(RefObject* object);
    void attackZombie(RefObject* slot);

    // The ring at the feet of one of them
    int getRandomIndxe() const;
    Node* markedChild() const;
    void setZombieButtomIsVisiable(bool visible);

    int m_zombieCount = 0;
    bool m_haveServersCome = false;
    int m_zombieRewardNum = 0;
    std::vector<Zombie> m_zombies; // those that walk
    CCSafeObject<Node> m_lastClicked;
    bool m_guideOn = false;
    bool m_clickedWasMarked = false;
    int m_markedIndex = -1;    // among the children
    double m_elapsed = 0;      // without the tutorial
    double m_untilNextOne = 0; // seconds

    // From the file
    CCSafeObject<CCRapidXMLParser> m_table;
    std::string m_interval;
    int m_delay = 0;
    size_t m_most = 0;
    float m_soundRate = 0;
    std::vector<std::string> m_types; // frame names begin with them
    std::vector<int> m_speeds;        // points a second, by type
    std::vector<Path> m_routes;
    std::vector<std::string> m_actions; // by route
    std::vector<Path> m_areas;          // of the resource buildings
};

/** Whether the point lies in the polygon. */
bool pointInRegion(const Point& point, const std::vector<Point>& polygon);
