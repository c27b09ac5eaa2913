#pragma once

#include "engine/draw/SpriteBatch.h"
#include "engine/text/BitmapLabel.h"

#include <string>

class BitmapFont;

/** A layer of many small texts in one bitmap font, which are drawn together. */
class CCLabelBatchNode : public SpriteBatch
{
public:
    /** Null, with a log line, when the font can't be loaded. */
    static CCLabelBatchNode* create(const std::string& fontFile);
    ~CCLabelBatchNode() override;
    using SpriteBatch::init;
    virtual bool init(const std::string& fontFile);

    BitmapFont* getConf() const { return m_font; }
    const std::string& getFontFile() const { return m_fontFile; }

private:
    std::string m_fontFile;
    BitmapFont* m_font = nullptr; // retained
};

/** A text that adds itself to such a layer. */
class CCLabelBatch : public BitmapLabel
{
public:
    static CCLabelBatch* create(const std::string& text, CCLabelBatchNode* node);
    static CCLabelBatch* create(const std::string& text, float width, HorizontalAlignment alignment,
                                CCLabelBatchNode* node);
    virtual bool initWithBatchNode(const std::string& text, CCLabelBatchNode* node, float width = -1,
                                   HorizontalAlignment alignment = HorizontalAlignment::left);
};
