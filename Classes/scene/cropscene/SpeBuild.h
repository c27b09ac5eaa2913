#pragma once

#include "engine/node/Node.h"

#include <string>

class Touch;

/** A special building of the city, or a part of the city that is still closed. */
class SpeBuild : public Node
{
public:
    static SpeBuild* create(int id);
    void setNamePos(int x, int y, Node* layer, Node* lockBatch, Node* buildBatch, int zOrder,
                    Node* blendBatch);
    /** Takes back what it has put into the city's layers. */
    void onBuildDelete();

    bool ccTouchBegan(Touch* touch);
    void ccTouchEnded(Touch* touch);
    void playShadow();
    void stopShadow();
    void onHideParticle();
    void showParticalVisible(bool show);

    void onPlayUnlock();
    void openBigTile(float unused = 0);
    void updateMonthCardState();
    void updateShipState(const std::string& text);
    void refreshWorldTaskData(RefObject* unused = nullptr);
    /** For the dragon's figure; null elsewhere. */
    Node* getDragonNode();
    Node* getGuideNode();

    // The place it takes, in the city's units
    int m_width = 0;
    int m_height = 0;
};
