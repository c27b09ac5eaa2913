#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"
#include "engine/input/TouchDelegate.h"

#include <map>
#include <string>
#include <vector>

class Sprite;
class Touch;

/** A prize on the wheel. Its angle is its place on the ellipse, in radians; the front is at -90 degrees. */
class LotteryActCell : public CCAniNode, public LayoutOwner
{
public:
    /** A type of reward, or an item. */
    static LotteryActCell* create(const std::string& itemId);
    /** The picture of a type of reward; null for anything else. */
    static const char* pictureOf(int rewardType);

    virtual std::string getItemId() { return m_itemId; }
    float getAngle() const { return m_angle; }
    void setAngle(float radians);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    using CCAniNode::init;
    bool init(const std::string& itemId);
    void setBottomBgFrame();
    void setIconDisplayFrame();
    std::string getIcon() const;

    Bound<Sprite> m_icon;
    Bound<Sprite> m_bottomBg;
    std::string m_itemId;
    float m_angle = 0;
};

/**
 * The lucky wheel, seen from the front like a carousel. The finger turns it, and a flick makes it spin until
 * its window has told the prize; then it comes to rest with that in front. The two talk through notices
 * alone.
 */
class LotteryRotateView : public Node, public TouchDelegate
{
public:
    /** What happens to the wheel: a dictionary with the event as "key", and for some "value" and "value1". */
    static constexpr const char* wheelEvent = "LOTTERYROTATEVIEW";
    static constexpr const char* spinBegins = "LOTTERYACTVIEW_SEND"; // "value1": "1" when counter-clockwise
    static constexpr const char* spinEnds = "LOTTERYACTVIEW_COM";    // "value": `noPrize` after a failure
    static constexpr const char* firstSpin = "HIDEGUIDENODE";
    static constexpr const char* effectsEnd = "REMOVEPARTICLE"; // "value": "0" the particles, "1" the light
    /** The window's answer: the id of the prize, or `noPrize`. */
    static constexpr const char* prizeKnown = "LOTTERYACTVIEW_GET";
    static constexpr const char* noPrize = "error";
    /** In the user defaults: the player knows how to spin. */
    static constexpr const char* knowsSpin = "LOTTERYGUIDE";

    static LotteryRotateView* create();
    bool init() override;
    void onExit() override;

    /** By place, each with the reward's id first. The flag changes nothing. */
    void setRotateData(const std::map<int, std::vector<std::string>>& rewards, bool unused);
    virtual bool getEnabled() { return m_enabled; }
    virtual void setEnabled(bool enabled) { m_enabled = enabled; }
    /** Until it rests, with a prize or without one. */
    bool isSpinning() const { return m_spinning; }
    Node* getPanelChild() const { return m_panelChild; }
    void setRotationAngle(float radians);
    /** The nearer a prize, the later it is drawn. */
    void doCellSort();

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    void ccTouchCancelled(Touch* touch, TouchEvent* event) override;

private:
    Point placeOf(const Point& onScreen) const;
    bool isTracked(Touch* touch) const;
    void forget(Touch* touch);
    void playAnimation(int useGold);
    void onTick(float seconds);
    float slowingStep() const;
    void getCmdData(RefObject* prize);
    void fail();
    void rotateFinished();
    void stop();

    Node* m_panelChild = nullptr; // holds the cells
    std::map<int, std::vector<std::string>> m_rotateData;
    std::vector<CCSafeObject<Touch>> m_touches;
    bool m_enabled = true;
    bool m_touching = false; // one finger is on the wheel
    bool m_moved = false;
    int m_beginTime = 0; // milliseconds
    int m_lastMoveTime = 0;
    float m_lastStep = 0; // of the finger, in degrees; its sign is the direction of the spin
    float m_speed = 0;    // of the flick, in degrees a second

    bool m_spinning = false;
    bool m_slowing = false; // the prize is known
    float m_turned = 0;     // degrees since the spin, or the slowing down, began
    float m_target = 0;     // degrees to turn while slowing down
    int m_tickCount = 0;
    int m_tickIndex = 0;
    float m_elapsed = 0;
    bool m_lightIsOff = false;
    bool m_particlesAreOff = false;
    CCSafeObject<LotteryActCell> m_prizeCell;
};
