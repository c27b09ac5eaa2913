#pragma once

#include "Ext/CCSafeObject.h"
#include "Ext/ParticleBatches.h"
#include "engine/draw/RenderTexture.h"
#include "engine/input/TouchDelegate.h"

#include <string>

class ArrowAni;

/**
 * What the tutorial lays over the game: an arrow at what the player shall touch, what people say, and a cover
 * that nobody sees. While the cover lies there, only the middle of its hole lets touches through; every other
 * tap acts on that middle.
 */
class GuideView : public Node, public TouchDelegate, public KeyDelegate
{
public:
    // Notices, without an object
    static constexpr const char* playOver = "plot_play_over"; // what was said has been read
    static constexpr const char* entered = "enter_guide_view";
    static constexpr const char* left = "exit_guide_view";

    enum FrameType
    {
        noFrame,
        fire,
        glow
    };

    static GuideView* create();
    bool init() override;
    void onEnter() override;
    void onExit() override;

    // Pointing. Places are the overlay's own.
    /** The side as `ArrowAni` has it; 0 and -1 show no arrow, yet taps beside the hole still act on it. */
    void setArrow(int frameType, const Point& corner, int width, int height, int side, bool unused);
    /** Cuts a hole into the cover and draws the frame round it. */
    void addCover(const Rect& hole, int frameType);
    void setModelLayerOpacity(int opacity);
    /** Takes the cover away: the player may do as he likes. */
    void removeModelLayer();
    /** Whether no tap gets through, not even one on the middle of the hole. */
    bool isBlocking() const;
    /** Moves along with that node. */
    void cutUpMoveByNode(Node* target);

    // Speaking
    void doPlot(const std::string& plotId, bool reattachCover);
    void doPlot1(const std::string& plotId, bool reattachCover);
    void doTips(const std::string& tipsId);
    void playPlotOver(RefObject* unused = nullptr);
    /** The dialogue's, or null. */
    Node* getGuideNode();

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    bool isClickSwallowed() override { return true; }
    int getPriority() override { return 0; }

    /** It takes every touch. */
    bool m_swallowAll = false;

private:
    RenderTexture* cover();
    void reattachCoverAbove();
    bool hasCover() const;
    void drawFire(const Rect& hole);
    void drawGlow(const Rect& hole);
    void addParticleToBatch(ParticleSystem* particle);
    void removeGuideView(RefObject* unused);
    void updateGuideViewPos(float unused);
    void touchBeganDelay(float unused);
    void giveUp(float unused);

    Point m_trackOrigin;
    CCSafeObject<Node> m_tracker; // lies in the node that the overlay follows
    bool m_arrowPlaced = false;
    int m_fakeTouchId = -1; // of the last tap that was made in the player's place
    CCSafeObject<RenderTexture> m_cover;
    CCSafeObject<Node> m_plotLayer;
    CCSafeObject<Node> m_particleLayer;
    CCSafeObject<ArrowAni> m_arrow;
    Rect m_holeRect;
    ParticleBatches m_particleBatches;
};
