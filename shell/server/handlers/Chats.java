package server.handlers;

import java.time.Duration;
import java.util.ArrayList;
import java.util.Collections;
import java.util.HashMap;
import java.util.List;
import java.util.Map;
import server.Doc;
import server.Feature;
import server.Goods;

/** The channels of the kingdom and of the alliance, what players do to each other there, and comment boards. */
public final class Chats extends Feature
{
    private static final int KINGDOM = 0;
    private static final int ALLIANCE = 2;
    private static final int CALL_FOR_MEMBERS = 3; // kinds of messages
    private static final int SHARED_BATTLE = 4;
    private static final int NOTICE = 6;
    private static final int HORN = 200011;
    private static final int BOARD_OF_MEMBER = 2;
    private static final int BOARD_OF_PLAYER = 1;

    private final Map<String, List<Doc>> channels = new HashMap<>(); // the kingdom's, and by alliance
    private final Map<String, List<Doc>> boards = new HashMap<>(); // of comments, by alliance

    @Override
    protected void register()
    {
        onNewPlayer(this::setUp);

        on("chat.country", params -> params.integer("post") == CALL_FOR_MEMBERS ? callForMembers(params)
                                                                                 : post(KINGDOM, params, params.integer("post")));
        on("al.msg", params -> {
            require(isMember());
            return post(ALLIANCE, params, params.integer("post"));
        });
        on("chat.notice", this::postNotice);
        on("chat.get", this::page);
        on("chat.get.new", this::news);
        on("chat.get.new.mails", this::news);
        on("chat.get.update.mails", params -> new Doc());
        on("chat.get.by.seq", this::piece);
        on("chat.test", params -> new Doc());
        on("al.check", params -> Doc.of("allianceId", allianceOf(params.text("uid"))));

        on("chat.shield.list", params -> Doc.of("chatShield", player().list("chatShield")));
        on("chat.lock", this::block);
        on("chat.unlock", params -> {
            player().list("chatShield").removeIf(one -> one.text("uuid").equals(params.text("uuid")));
            return params.pick("uuid");
        });
        on("chat.ban", params -> ban(params.text("uid"), now() + Duration.ofSeconds(params.number("time")).toMillis()));
        on("chat.unban", params -> ban(params.text("uid"), 0));

        on("al.commentview", params -> Doc.of("list", newestFirst(board(params))));
        on("al.comment", this::comment);
        on("al.comment.shield.add", params -> {
            require(feature(Alliances.class).isManager());
            board(user()).removeIf(comment -> isBy(params, comment));
            return new Doc();
        });
    }

    private void setUp()
    {
        Doc content = data("chat");
        fill(KINGDOM, content.list("kingdom"));
        fill(ALLIANCE, content.list("alliances"));
        for (Doc comment : content.list("comments"))
        {
            board(user()).add(comment.set("time", now() - Duration.ofMinutes(comment.number("minutesAgo")).toMillis()));
        }
    }

    private void fill(int channel, List<Doc> messages)
    {
        for (Doc message : messages)
        {
            long time = now() - Duration.ofMinutes(message.number("minutesAgo")).toMillis();
            keep(channel, message.set("time", time));
        }
    }

    private List<Doc> channel(int type, String allianceId)
    {
        return channels.computeIfAbsent(type == KINGDOM ? "kingdom" : allianceId, none -> new ArrayList<>());
    }

    /** All that the player can hear of. */
    private List<Doc> channel(int type)
    {
        return channel(type, user().text("allianceId"));
    }

    /** The next message of the kingdom's channel, or of that of its sender's alliance. */
    private Doc keep(int type, Doc message)
    {
        List<Doc> messages = channel(type, message.text("senderAllianceId"));
        messages.add(message.set("type", type).set("seqId", messages.size() + 1));
        return message;
    }

    private Doc self()
    {
        Doc user = user();
        Doc self = Doc.of("senderUid", user.text("uid"), "senderName", user.text("name"), "senderPic", user.text("pic"),
                          "senderPicVer", user.integer("picVer"), "time", now());
        if (isMember())
        {
            Doc alliance = feature(Alliances.class).own();
            self.set("asn", alliance.text("abbr")).set("senderAllianceId", alliance.text("uid"))
                .set("allianceId", alliance.text("uid"));
        }
        return self;
    }

    /** The player hears himself as all others do. */
    private Doc post(int channel, Doc params, int kind)
    {
        Doc message = self().setAll(params.pick("msg", "sendLocalTime", "reportUid", "reportLang", "equipId"))
                          .set("post", kind).set("originalLang", params.text("lang"));
        if (kind == SHARED_BATTLE && params.get("msgarr") instanceof List<?> words && !words.isEmpty())
        {
            message.set("reportAtt", words.get(0)).set("reportDef", words.get(0)); // each reader's game words it anew
        }
        keep(channel, message);
        after(Duration.ZERO, () -> push("push.chat", message));
        return new Doc();
    }

    /** The newest message in the channel of the player's alliance, in which he is a member. */
    Doc lastWords()
    {
        List<Doc> messages = channel(ALLIANCE);
        return messages.isEmpty() ? new Doc() : messages.get(messages.size() - 1);
    }

    /** Another member speaks there. */
    void say(Doc member, String words)
    {
        Doc alliance = feature(Alliances.class).own();
        push("push.chat",
             keep(ALLIANCE, Doc.of("senderUid", member.text("uid"), "senderName", member.text("name"), "senderPic",
                                   member.text("pic"), "senderPicVer", member.integer("picVer"), "time", now(), "post", 0)
                                .setAll(Doc.of("asn", alliance.text("abbr"), "senderAllianceId", alliance.text("uid"),
                                               "msg", words, "originalLang", "en"))));
    }

    private Doc callForMembers(Doc params)
    {
        require(feature(Alliances.class).isManager());
        pay(Goods.gold(config("invite_cost").number("k1")));
        post(KINGDOM, params, CALL_FOR_MEMBERS);
        return Doc.of("gold", gold());
    }

    private Doc postNotice(Doc params)
    {
        boolean paysGold = params.integer("usePoint") == 1;
        if (paysGold)
        {
            pay(Goods.gold(config("notice").number("k3")));
        }
        else
        {
            feature(Items.class).spend(HORN, 1);
        }
        post(KINGDOM, params, NOTICE);
        return paysGold ? Doc.of("gold", gold()) : new Doc();
    }

    private static List<Doc> newestFirst(List<Doc> messages)
    {
        List<Doc> list = new ArrayList<>(messages);
        Collections.reverse(list);
        return list;
    }

    /** Places count from the newest message. */
    private Doc page(Doc params)
    {
        List<Doc> messages = newestFirst(channel(params.integer("type")));
        int begin = Math.min(params.integer("start"), messages.size());
        int end = Math.min(params.integer("end") + 1, messages.size());
        return Doc.of("msg", messages.subList(begin, Math.max(begin, end)));
    }

    /** What the window lacks, which names each channel that it has with the last message. */
    private Doc news(Doc params)
    {
        List<Doc> rooms = new ArrayList<>();
        for (int channel : isMember() ? List.of(KINGDOM, ALLIANCE) : List.of(KINGDOM))
        {
            String id = channel == KINGDOM ? "kingdom" : user().text("allianceId");
            List<Doc> unread = channel(channel).stream().filter(one -> one.integer("seqId") > held(params, id)).toList();
            rooms.add(Doc.of("type", channel == KINGDOM ? 0 : 1, "id", id, "firstSeqId", 1, "lastSeqId", channel(channel).size(),
                             "msg", newestFirst(unread)));
        }
        rooms.addAll(feature(ChatRooms.class).news(id -> held(params, id)));
        return Doc.of("rooms", rooms);
    }

    private static int held(Doc params, String id)
    {
        for (String piece : params.text("params").split(","))
        {
            if (piece.startsWith(id + "|"))
            {
                return Integer.parseInt(piece.substring(id.length() + 1).split("\\|")[0]);
            }
        }
        return 0;
    }

    /** By the window's numbers of channels. */
    private Doc piece(Doc params)
    {
        int start = params.integer("start");
        int end = params.integer("end");
        if (params.integer("type") > 1)
        {
            return Doc.of("msg", feature(ChatRooms.class).messages(params.text("id"), start, end));
        }
        List<Doc> messages = channel(params.integer("type") == 0 ? KINGDOM : ALLIANCE);
        return Doc.of("msg", newestFirst(messages.stream()
                                             .filter(one -> one.integer("seqId") >= start && one.integer("seqId") <= end)
                                             .toList()));
    }

    /** A message of his; empty when he has said nothing. */
    private Doc writer(String uid)
    {
        return channels.values().stream().flatMap(List::stream)
            .filter(message -> message.text("senderUid").equals(uid))
            .findFirst().orElse(new Doc());
    }

    /** "name", "pic" and "allianceId" of who has spoken; else null. */
    Doc speaker(String uid)
    {
        Doc message = writer(uid);
        return message.isEmpty() ? null
                                 : Doc.of("name", message.text("senderName"), "pic", message.text("senderPic"),
                                          "allianceId", message.text("senderAllianceId"));
    }

    /** Whether another player of that name has spoken. */
    boolean hasSpeaker(String name)
    {
        return channels.values().stream().flatMap(List::stream)
            .anyMatch(message -> message.text("senderName").equals(name) && !message.text("senderUid").equals(uid()));
    }

    private String allianceOf(String uid)
    {
        return writer(uid).text("senderAllianceId");
    }

    private Doc block(Doc params)
    {
        String uid = params.text("uid");
        if (player().find("chatShield", "other", uid) == null)
        {
            player().list("chatShield").add(feature(Profiles.class).briefly(uid).pick("name", "pic", "picVer", "abbr", "power")
                                                .set("uuid", newUuid("block")).set("other", uid));
        }
        return Doc.of("chatShield", List.of(player().find("chatShield", "other", uid)));
    }

    private Doc ban(String uid, long end)
    {
        Doc user = user();
        require(user.integer("gmFlag") > 1);
        Doc ban = Doc.of("uid", uid, "banTime", end, "banGmName", end == 0 ? "" : user.text("name"));
        push("push.chat.ban", ban);
        return ban;
    }

    private List<Doc> board(Doc owner)
    {
        return boards.computeIfAbsent(owner.text("allianceId"), none -> new ArrayList<>());
    }

    /** Names a player or an alliance. Nobody but the player writes anything new. */
    private static boolean isBy(Doc blocked, Doc comment)
    {
        return blocked.has("playerUid") ? comment.text("senderUid").equals(blocked.text("playerUid"))
                                        : comment.text("allianceId").equals(blocked.text("allianceId"));
    }

    private Doc comment(Doc params)
    {
        Doc comment = self().set("msg", params.text("comment"))
                          .set("type", isMember() ? BOARD_OF_MEMBER : BOARD_OF_PLAYER);
        if (isMember())
        {
            comment.setAll(Doc.of("senderPic", feature(Alliances.class).own().text("icon"), "allianceId",
                                  comment.text("senderAllianceId")));
        }
        board(params).add(comment);
        return Doc.of("comment", params.text("comment"));
    }
}
