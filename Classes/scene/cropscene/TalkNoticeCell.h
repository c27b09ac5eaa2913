#pragma once

#include "Ext/CCAniNode.h"

class Touch;

/** A bubble in which the city's people talk. */
class TalkNoticeCell : public CCAniNode
{
public:
    static TalkNoticeCell* create(int place);
    bool ccTouchBegan(Touch* touch);
    void ccTouchEnded(Touch* touch);
};
