/*
 * Turns a node's rectangle into screen pixels and has the Android activity lay its page there. The
 * node works out its world corner once, in the constructor; afterwards only a URL or the removal
 * is sent. Moving or resizing the node later therefore doesn't move the page.
 */
#include "Ext/CCWebView.h"

#include "engine/platform/JavaBridge.h"
#include "engine/platform/View.h"

namespace
{
/** Asks the shell's activity; nothing happens when it can't. */
template <class... Args>
void tellActivity(const char* method, const char* signature, const Args&... args)
{
    const auto activity =
        JavaBridge::tryCall<JavaObject>({"org/tqz/QJ/QJ", "getInstance", "()Lorg/tqz/QJ/QJ;"});
    if (activity)
        activity->call(method, signature, args...);
}
} // namespace

CCWebViewImpl::CCWebViewImpl(const Point& topLeft, const Size& size)
{
    const View* view = View::shared();
    const Size& frame = view->getFrameSize();
    const Size design = view->getDesignSize();
    const float scaleX = view->getScaleX();
    const float scaleY = view->getScaleY();
    // With a frame 960 wide, a design width of 640 and a scale of 1.2, x = 100 gives 150 + (960 -
    // 768) / 4 = 198.
    const float x = topLeft.x * frame.width / design.width + (frame.width - design.width * scaleX) / 4;
    // Design y grows upwards and pixel y downwards, hence the subtraction from the frame height.
    const float y =
        frame.height - topLeft.y * frame.height / design.height + (frame.height - design.height * scaleY) / 4;
    tellActivity("displayWebView", "(IIII)V", static_cast<int>(x), static_cast<int>(y),
                 static_cast<int>(size.width * scaleX), static_cast<int>(size.height * scaleY));
}

CCWebViewImpl::~CCWebViewImpl()
{
    tellActivity("removeWebView", "()V");
}

void CCWebViewImpl::loadUrl(const std::string& url)
{
    tellActivity("updateURL", "(Ljava/lang/String;)V", url);
}

CCWebView* CCWebView::create(const Point& position, const Size& size, Node* parent)
{
    auto* made = new CCWebView(position, size, parent);
    made->autorelease();
    // Autoreleased before init(), so a failure needs no delete here.
    return made->init() ? made : nullptr;
}

CCWebView::CCWebView(const Point& position, const Size& size, Node* parent)
{
    // The parent comes first: convertToWorldSpace below needs its transform.
    if (parent)
        parent->addChild(this);
    setPosition(position);
    setContentSize(size);
    m_page = std::make_unique<CCWebViewImpl>(convertToWorldSpace({0, size.height}), size);
}

bool CCWebView::init()
{
    return m_page != nullptr;
}

void CCWebView::loadUrl(const std::string& url)
{
    m_page->loadUrl(url);
}

void CCWebView::loadFile(const std::string& path)
{
    loadUrl("file:///android_asset/" + path);
}

void CCWebView::setVisible(bool visible)
{
    Node::setVisible(visible);
    m_page->setVisible(visible);
}
