/*
 * Puts many texts of one bitmap font into a single sprite batch. The node loads the font, keeps it
 * and starts the batch with the font's texture. A label takes the font file from its node, sets
 * itself up with it and then becomes the node's child, so the node must have its font before
 * labels are made for it.
 */
#include "Ext/GUI/CCLabelBatch.h"

#include "engine/base/Log.h"
#include "engine/text/BitmapFont.h"

CCLabelBatchNode* CCLabelBatchNode::create(const std::string& fontFile)
{
    return createWith<CCLabelBatchNode>(
        static_cast<bool (CCLabelBatchNode::*)(const std::string&)>(&CCLabelBatchNode::init), fontFile);
}

CCLabelBatchNode::~CCLabelBatchNode()
{
    if (m_font)
        m_font->release();
}

bool CCLabelBatchNode::init(const std::string& fontFile)
{
    constexpr int capacity = 512;
    BitmapFont* font = BitmapFont::fontWithFile(fontFile);
    if (!font)
    {
        LOG_WARN("Impossible to create font. Please check file: '%s'", fontFile.c_str());
        return false;
    }
    // Retained before the old font is released, so that a second init with the same font can't
    // free it in between.
    font->retain();
    if (m_font)
        m_font->release();
    m_font = font;
    m_fontFile = fontFile;
    return initWithTexture(font->getTexture(), capacity);
}

CCLabelBatch* CCLabelBatch::create(const std::string& text, CCLabelBatchNode* node)
{
    return create(text, -1, HorizontalAlignment::left, node);
}

CCLabelBatch* CCLabelBatch::create(const std::string& text, float width, HorizontalAlignment alignment,
                                   CCLabelBatchNode* node)
{
    return createWith<CCLabelBatch>(&CCLabelBatch::initWithBatchNode, text, node, width, alignment);
}

bool CCLabelBatch::initWithBatchNode(const std::string& text, CCLabelBatchNode* node, float width,
                                     HorizontalAlignment alignment)
{
    if (!node || !initWithString(text, node->getFontFile(), width, alignment, {}))
        return false;
    node->addChild(this);
    return true;
}
