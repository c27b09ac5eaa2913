#include "scene/cropscene/TalkNoticeCell.h"

#include "engine/base/Log.h"

TalkNoticeCell* TalkNoticeCell::create(int /*place*/)
{
    PENDING();
    return nullptr;
}

bool TalkNoticeCell::ccTouchBegan(Touch* /*touch*/)
{
    PENDING();
    return false;
}

void TalkNoticeCell::ccTouchEnded(Touch* /*touch*/)
{
    PENDING();
}
