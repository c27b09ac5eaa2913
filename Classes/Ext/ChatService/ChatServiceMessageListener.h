#pragma once

#include <string>

/** Who hears of the shell's own text input. */
class ChatServiceMessageListener
{
public:
    virtual ~ChatServiceMessageListener() = default;
    virtual void sendMessage(const std::string& /*text*/) {}
    virtual void onTextChanged(const std::string& /*text*/) {}
    virtual void onBackPressed() {}
    virtual void setHeightFromNative(int /*height*/, int /*unused*/) {}
};
