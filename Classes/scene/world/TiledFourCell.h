#pragma once

#include "engine/node/Node.h"

/** Which corners of a tile are land. Each has a bit of its own, so their sum names the tile's piece. */
class TiledFourCell : public Node
{
public:
    static TiledFourCell* create() { return createWith<TiledFourCell>(&Node::init); }

    void setiLeftTop(int value) { iLeftTop = value; }
    void setiLeftBottom(int value) { iLeftBottom = value; }
    void setiRightTop(int value) { iRightTop = value; }
    void setiRightBottom(int value) { iRightBottom = value; }
    int getiLeftTop() const { return iLeftTop; }
    int getiLeftBottom() const { return iLeftBottom; }
    int getiRightTop() const { return iRightTop; }
    int getiRightBottom() const { return iRightBottom; }
    int getiTotalNum() const { return iLeftTop + iLeftBottom + iRightTop + iRightBottom; }

private:
    int iLeftTop = 0;
    int iLeftBottom = 0;
    int iRightTop = 0;
    int iRightBottom = 0;
};
