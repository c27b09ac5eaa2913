#pragma once

#include "Ext/CCAniNode.h"
#include "engine/input/TouchDelegate.h"
#include "model/MapType.h"

class PopupBaseView;
class RefObject;

/**
 * A gate that closes over the old scene and opens on the new one. While it is there it takes all touches, and
 * there is never more than one.
 */
class SceneTransition : public CCAniNode, public TouchDelegate
{
public:
    /** On the running scene, above everything; null while another one is there. The arguments are the
     * switch's. */
    static SceneTransition* createTransition(int sceneId, bool save, bool cleanUp, bool animate, int index,
                                             MapType mapType);
    /** Takes the running one away, if there is one, and its switch with it. */
    static void abandon();
    /** The old scene is about to go, and every popup with it. */
    static bool isClosing();
    bool init(int sceneId, bool save, bool cleanUp, bool animate, int index, MapType mapType);

    void start();
    /** Goes on as if the new scene had arrived. */
    void forceTransitionFinish();
    virtual bool getIsSendedFinishMsg() { return isSendedFinishMsg; }
    virtual bool getIsTransitionMiddleFinished() { return isTransitionMiddleFinished; }

    void onEnter() override;
    void onExit() override;
    void update(float unused) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

private:
    float play(const char* timeline);
    void onTransitionMiddleFinish();
    void doWhenDownloadCompelete();
    void giveUp();
    void restoreScale();
    void onSceneChangeFinish(RefObject* object);
    void playTransitionEnd(float seconds);
    void doFinish();
    bool isToFightMap() const;

    bool isSendedFinishMsg = false;
    bool isTransitionMiddleFinished = false;
    int sceneId = 0;
    bool save = false;
    bool cleanUp = false;
    bool animate = false;
    int index = -1;
    MapType mapType = MapType::none;
    bool hasOldScene = false;
    bool waitingForDownload = false; // for the fight map's pack
    float sceneScale = 0;            // of the old scene, when it draws back
};

/** A dialog that comes by itself. It doesn't go with a scene that is leaving, but waits for the next one. */
void openNews(PopupBaseView* popup);
