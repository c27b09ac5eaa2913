/*
 * Times a second of 60 frames in which 100 messages reach an open chat. The chat gets 500 messages
 * before it is opened, so the view does not start out empty. All of them enter through
 * `ChatPush::handleResponse`, as pushes from the server do.
 */
#include "Bench.h"
#include "Measured.h"

#include "Net/push/ChatPushes.h"
#include "controller/ChatController.h"
#include "kit/Hud.h"
#include "kit/ServerData.h"
#include "view/popup/chat/ChatView.h"

BENCH("100 messages that arrive in a second while the chat is open", 160)
{
    class OpenChat : public Measured<HudGame>
    {
    public:
        OpenChat()
        {
            const AutoreleasePool pool;
            for (int i = 1000; i < 1500; ++i)
                receive(i);
            openPanel<ChatView>(0, "", 0);
            leaveGL();
        }
        void step() { frameUpToGL(); }
        static void receive(int number)
        {
            const std::string text =
                "Message " + std::to_string(number) +
                ": come to the river and bring your archers, for we are few and they are many.";
            ChatPush::handleResponse(serverData(json(
                R"({"params": {"type": 0, "senderUid": "7", "senderName": "Mirela", "asn": "OAK", "vip": 3,
                    "seqId": ?, "time": ?, "msg": ?}})",
                number, number * 1000, text)));
        }
    };
    OpenChat game;
    // Goes on after the last number of the constructor, 1499, and across rounds, so no number
    // comes twice.
    int received = 1500;
    constexpr int frames = 60;
    measure(
        [&]
        {
            for (int frame = 0; frame < frames; ++frame)
            {
                const AutoreleasePool pool;
                // Whole-number division spreads 100 messages over 60 frames: the first gets 1, the
                // next two get 2 each, and the sum is exactly 100.
                for (int i = frame * 100 / frames; i < (frame + 1) * 100 / frames; ++i)
                    OpenChat::receive(received++);
                game.step();
            }
        });
}
