#pragma once

#include "engine/node/Layer.h"

class RenderTexture;

/**
 * What the player saw last, as a picture over everything. A scene that no gate opens on lacks most of its
 * pictures at first, while workers read them: this stays, and takes all touches, until a frame has had them.
 */
class LastScreen : public Layer
{
public:
    /** Before the scene changes. */
    static void keep();
    static bool isKept();
    /** Shows the new scene, whatever it still lacks. */
    static void abandon();
    /** All that the running scene shows now; null when it can't be made. */
    static RenderTexture* takePicture();

    bool init() override;
    bool ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/) override { return true; }
    void update(float seconds) override;

private:
    int m_frames = 0;
    float m_seconds = 0;
};
