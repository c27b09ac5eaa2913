#include "Ext/GUI/CCLabelQJBMFont.h"

#include "engine/base/Log.h"

CCLabelQJBMFont* CCLabelQJBMFont::create(const std::string& text)
{
    PENDING();
    return create(text, 24.0f);
}

CCLabelQJBMFont* CCLabelQJBMFont::create(const std::string& /*text*/, float /*size*/)
{
    PENDING();
    return createWith<CCLabelQJBMFont>(&BitmapLabel::init);
}

CCLabelQJBMFont* CCLabelQJBMFont::create(const std::string& text, const char* /*fontFile*/)
{
    PENDING();
    return create(text, 24.0f);
}

CCLabelQJBMFont* CCLabelQJBMFont::create(const std::string& text, const char* /*fontFile*/, float /*width*/,
                                         HorizontalAlignment /*alignment*/, const Point& /*imageOffset*/)
{
    PENDING();
    return create(text, 24.0f);
}

void CCLabelQJBMFont::setFontSize(float /*size*/)
{
    PENDING();
}

float CCLabelQJBMFont::getFontSize() const
{
    PENDING();
    return 24;
}

const char* CCLabelQJBMFont::getFontName() const
{
    PENDING();
    return "Arial";
}

float CCLabelQJBMFont::getOriginScaleX()
{
    PENDING();
    return getScaleX();
}

float CCLabelQJBMFont::getOriginScaleY()
{
    PENDING();
    return getScaleY();
}

void CCLabelQJBMFont::setDimensions(const Size& /*size*/)
{
    PENDING();
}

void CCLabelQJBMFont::setHorizontalAlignment(HorizontalAlignment /*alignment*/)
{
    PENDING();
}

void CCLabelQJBMFont::setVerticalAlignment(VerticalAlignment /*alignment*/)
{
    PENDING();
}

void CCLabelQJBMFont::enableStroke(const Color3B& /*color*/, float /*width*/, bool /*redraw*/)
{
    PENDING();
}
