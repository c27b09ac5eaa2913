#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/node/Node.h"

#include <vector>

class Sprite;

/**
 * Someone who walks through the city. The figure lies in the batch; the node itself is only kept by its
 * owner and needs no place in the scene.
 */
class Person : public Node
{
public:
    // Looks
    static constexpr int soldier = 0;
    static constexpr int miner = 1;
    static constexpr int farmer = 2;

    // Notices it hears, once it has a talk type
    static constexpr const char* startTalk = "msg_person_talk";
    static constexpr const char* stopTalk = "msg_person_stop_talk";
    // Notices it posts, with the sprite that a bubble belongs to
    static constexpr const char* talks = "msg_talk_act";
    static constexpr const char* talksOfCrossServer = "msg_talk_cross_server_activity";
    static constexpr const char* leaves = "msg_talk_remove";

    /**
     * The path is a list of displacements, walked again and again. With `standing` 1 nothing is seen and
     * nothing moves: a place for talk bubbles.
     */
    static Person* create(int x, int y, Node* batch, int zOrder, const std::vector<Point>& path,
                          float secondsPerLeg, int standing, int look);
    Person();
    ~Person() override;

    /** From 0 on, the person talks now and then. */
    void onSetType(int talkType);
    /** Before its owner lets it go. */
    void onPersonDelete();

private:
    bool initPerson(const Point& start, Node* batch, int zOrder, const std::vector<Point>& path,
                    float secondsPerLeg, int standing, int look);
    void walk(float secondsPerLeg);
    /** Turns to the leg of this number. */
    void changePersonState(RefObject* leg);
    void openTalk(RefObject* unused = nullptr);
    void testSend(float unused);
    void stopSendTalk(RefObject* unused);
    void stopObserving();

    CCSafeObject<Sprite> m_up; // seen from behind
    CCSafeObject<Sprite> m_down;
    std::vector<Point> m_path;
    int m_talkType = -1;
    int m_talkKind = -1; // of the running timer
    bool m_mayTalk = true;
};
