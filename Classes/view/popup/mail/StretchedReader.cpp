/*
 * Stretches a reader's panel and gives it one scrolling node for its blocks. The order is fixed:
 * stretchFrame makes that node, moveIntoColumn hangs blocks into it, and showColumn sets the
 * height.
 */
#include "view/popup/mail/StretchedReader.h"

#include "Ext/Bindings.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"

bool StretchedReader::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return MailReader::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node).MEMBERS(m_listContainer, m_buildBG, m_bg, m_downNode);
}

void StretchedReader::stretchFrame()
{
    setContentSize(m_buildBG->getContentSize());
    const float growth = stretchBG(m_buildBG);
    for (Node* node : partsOf(m_bg, m_listContainer))
        node->growBy(0, growth);
    m_downNode->moveBy(0, -growth);

    m_scrollView = scrollIn(m_listContainer, 3);
    m_contentNode = Node::create();
    m_scrollView->addChild(m_contentNode);
    touchesOnStage(this, 1, Swallow::no);
}

void StretchedReader::moveIntoColumn(Node* block, float y)
{
    if (!block)
        return;
    // Leaving the old parent could release the last reference, so the block is held until the
    // column has taken it.
    const KeepAlive keep(block);
    block->removeFromParent(false);
    block->setPosition(0, y);
    m_contentNode->addChild(block);
}

void StretchedReader::showColumn(float height)
{
    // Blocks lie below 0, so the node is raised by the full height: in a column of 630, a block at
    // -444 comes to stand at 186.
    m_contentNode->setPositionY(height);
    showFromTop(m_scrollView, height);
}
