#pragma once

#include "engine/input/TouchDelegate.h"
#include "engine/node/Scene.h"

class PopupBaseView;

/**
 * The one scene, run from launch to end. All that is shown hangs in its eleven level nodes, a higher level
 * above a lower one. Hears the device's back key.
 */
class SceneContainer : public Scene, public KeyDelegate
{
public:
    static SceneContainer* create();
    /** What is shown still asks for the container while it ends. */
    ~SceneContainer() override { removeAllChildren(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;
    /** What opaque panels hide lives on without being drawn. */
    void visit() override;
    void keyBackClicked() override;
    /** Some popups of a tablet count in a telephone's units: what lies below them keeps its size. */
    void keepSizes();

private:
    bool isBlocked() const;
    void leaveScene(int scene);
    void closePopup(PopupBaseView* popup);
    bool visitAndLook();

    bool m_isSceneHidden = false;
};
