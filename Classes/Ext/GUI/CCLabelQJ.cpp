#include "Ext/GUI/CCLabelQJ.h"

#include "engine/base/Log.h"
#include "engine/node/Node.h"

CCLabelQJ* CCLabelQJ::create(const std::string& /*text*/)
{
    PENDING();
    return createWith<CCLabelQJ>(&Node::init);
}

CCLabelQJ* CCLabelQJ::create(const std::string& text, float /*size*/)
{
    PENDING();
    return create(text);
}

CCLabelQJ* CCLabelQJ::create(const std::string& text, const char* /*fontFile*/)
{
    PENDING();
    return create(text);
}

CCLabelQJ* CCLabelQJ::create(const std::string& text, const char* /*fontName*/, float /*size*/)
{
    PENDING();
    return create(text);
}

CCLabelQJ* CCLabelQJ::create(const std::string& text, float /*size*/, const Size& /*dimensions*/,
                             HorizontalAlignment /*horizontal*/, VerticalAlignment /*vertical*/)
{
    PENDING();
    return create(text);
}

CCLabelQJ* CCLabelQJ::create(const std::string& text, const char* /*fontFile*/, float /*width*/,
                             HorizontalAlignment /*alignment*/, const Point& /*imageOffset*/)
{
    PENDING();
    return create(text);
}

void CCLabelQJ::initFont()
{
    PENDING();
}

void CCLabelQJ::enableBmFont(bool /*enabled*/)
{
    PENDING();
}

void CCLabelQJ::enableRichFont(bool /*enabled*/)
{
    PENDING();
}

bool CCLabelQJ::canBeSupportedWithBmpFont(const std::string& /*language*/)
{
    PENDING();
    return true;
}

bool CCLabelQJ::canUseRich(const std::string& /*language*/)
{
    PENDING();
    return false;
}

void CCLabelQJ::setString(const char* /*text*/)
{
    PENDING();
}

void CCLabelQJ::setString(const std::string& /*text*/)
{
    PENDING();
}

void CCLabelQJ::setString(const char* /*format*/, bool /*formatted*/, ...)
{
    PENDING();
}

const char* CCLabelQJ::getString() const
{
    PENDING();
    return "";
}

void CCLabelQJ::setFontSize(float /*size*/)
{
    PENDING();
}

float CCLabelQJ::getFontSize() const
{
    PENDING();
    return 24;
}

const char* CCLabelQJ::getFontName() const
{
    PENDING();
    return "Arial";
}

void CCLabelQJ::setFntFile(const char* /*file*/)
{
    PENDING();
}

void CCLabelQJ::setDimensions(const Size& /*size*/)
{
    PENDING();
}

void CCLabelQJ::setAlignment(HorizontalAlignment /*alignment*/)
{
    PENDING();
}

void CCLabelQJ::setHorizontalAlignment(HorizontalAlignment /*alignment*/)
{
    PENDING();
}

void CCLabelQJ::setVerticalAlignment(VerticalAlignment /*alignment*/)
{
    PENDING();
}

const Size& CCLabelQJ::getContentSize() const
{
    PENDING();
    return Node::getContentSize();
}

float CCLabelQJ::getOriginScaleX()
{
    PENDING();
    return getScaleX();
}

float CCLabelQJ::getOriginScaleY()
{
    PENDING();
    return getScaleY();
}

void CCLabelQJ::setMaxScaleXByWidth(float /*width*/)
{
    PENDING();
}
