#pragma once

#include "engine/node/Node.h"

#include <memory>
#include <string>

/**
 * The platform's half of a web view: a page that the shell lays over the game, in pixels from the top left.
 * There is one for the whole app.
 */
class CCWebViewImpl
{
public:
    /** Shows it; the corner in design units of the screen. */
    CCWebViewImpl(const Point& topLeft, const Size& size);
    /** Takes it off the screen. */
    virtual ~CCWebViewImpl();
    CCWebViewImpl(const CCWebViewImpl&) = delete;
    CCWebViewImpl& operator=(const CCWebViewImpl&) = delete;

    void loadUrl(const std::string& url);
    /** The shell's view has no such switch. */
    virtual void setVisible(bool /*visible*/) {}
};

/** A web page in a rectangle of the screen, for as long as the node lives. */
class CCWebView : public Node
{
public:
    /** A child of `parent` from the start. */
    static CCWebView* create(const Point& position, const Size& size, Node* parent);
    bool init() override;

    void loadUrl(const std::string& url);
    /** Of the files that ship with the app. */
    void loadFile(const std::string& path);
    /** The page itself stays. */
    void setVisible(bool visible) override;

private:
    CCWebView(const Point& position, const Size& size, Node* parent);

    std::unique_ptr<CCWebViewImpl> m_page;
};
