/*
 * Both methods call PENDING and return null, so callers get neither a row nor a node to point at.
 */
#include "view/popup/BuildQueueView.h"

#include "engine/base/Log.h"

BuildQueueView* BuildQueueView::create(const std::string& /*key*/, int /*qid*/, int /*type*/, int /*index*/,
                                       bool /*flag*/, int /*kind*/)
{
    PENDING();
    return nullptr;
}

Node* BuildQueueView::getGuideNode()
{
    PENDING();
    return nullptr;
}
