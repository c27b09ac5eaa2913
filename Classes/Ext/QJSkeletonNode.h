#pragma once

#include "Ext/CCSafeObject.h"
#include "Ext/QJSkeletonAnimation.h"
#include "engine/action/CallActions.h"
#include "engine/node/Node.h"

#include <string>

/** What a character of the city or the world map does; other numbers change nothing. */
namespace SpineState
{
constexpr int attack = 17;
constexpr int death = 19;
constexpr int idle = 21;
} // namespace SpineState

/**
 * A character. Its skeleton is read with the first state that it gets and stays for the node's life; a
 * callback can wait for the end of a number of loops.
 */
class QJSkeletonNode : public Node
{
public:
    bool init() override { return true; }
    void cleanup() override;

    QJSkeletonAnimation* getAnimation() const { return m_animation; }
    /** Seconds that one loop takes at time scale 1; 1.5 when nothing plays. */
    float getloopOneTime() const;
    /** The path of a file among the downloads, whether or not it is there. */
    static std::string getDownloadPath(const std::string& file);
    /** A loop ended: runs the callback when it waited for this one. */
    void animationStateEvent(int track, int loopCount);

protected:
    /** Where the skeleton is; null when it has none yet and a file is missing. */
    QJSkeletonAnimation* findAnimation(const std::string& jsonFile, const std::string& atlasFile);
    /** One loop lasts that many seconds. Without a callback the one before goes on waiting. */
    void play(const std::string& animation, bool loop, float loopSeconds, CallAction* callback,
              int loopCount);
    /** Whether the callback waits again after it has run. */
    virtual bool keepsCallback() const { return false; }

    CCSafeObject<QJSkeletonAnimation> m_animation;

private:
    CCSafeObject<CallAction> m_callback;
    int m_loopCount = 0; // at which it runs
};

/** The way that characters look, 0 to 7. Skeletons hold five ways: mirror the node for 3, 4 and 5. */
class SpineDirection
{
public:
    /** "W", "SW" and so on; "" for any other number. */
    static std::string suffix(int direction);
    /** One of the five ways, by number. */
    static int exchange(int direction);
};
