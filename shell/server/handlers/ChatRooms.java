package server.handlers;

import java.time.Duration;
import java.util.ArrayList;
import java.util.List;
import java.util.function.ToIntFunction;
import server.Doc;
import server.Feature;
import server.Json;

/** Conversations of several players. What happens in a room is a message to all its members. */
public final class ChatRooms extends Feature
{
    // What a message tells
    private static final int FOUNDED = 0;
    private static final int INVITED = 1;
    private static final int KICKED = 2;
    private static final int LEFT = 3;
    private static final int SPOKE = 4;
    private static final int RENAMED = 5;

    /** Each with "id", "name", "founder", "members" and "messages", the oldest first. */
    private final List<Doc> rooms = new ArrayList<>();

    @Override
    protected void register()
    {
        on("chat.room.mk", this::create);
        on("chat.room.member.invite", params -> {
            Doc room = roomOf(params);
            List<Doc> added = membersOf(params);
            room.list("members").addAll(added);
            return tell(room, INVITED, added);
        });
        on("chat.room.member.kick", params -> {
            Doc room = roomOf(params);
            List<Doc> removed = membersOf(params);
            require(room.text("founder").equals(self().text("uid")));
            removed.forEach(gone -> drop(room, gone));
            return tell(room, KICKED, removed);
        });
        on("chat.room.name", params -> {
            Doc room = roomOf(params).set("name", params.text("name"));
            return tell(room, RENAMED, params.text("name"));
        });
        on("chat.room.member.quit", params -> quit(roomOf(params)));
        on("chat.room.member.quitmult", params -> {
            texts(params, "roomids").forEach(id -> quit(found(byId(id))));
            return new Doc();
        });
        on("chat.room.send", params -> {
            Doc room = roomOf(params);
            Doc message = message(room, SPOKE, params.text("msg")).set("sendLocalTime", params.text("sendLocalTime"));
            return tell(room, message);
        });

        on("chat.room.user.rooms", params -> Doc.of("rooms", rooms.stream().map(this::summaryOf).toList()));
        on("chat.room.members", params -> roomOf(params).pick("members", "name", "founder"));
        on("chat.room.msg", this::history);
    }

    /** Of the messages from "start" to "end", the oldest first. */
    List<Doc> messages(String id, int start, int end)
    {
        return found(byId(id)).list("messages").stream()
            .filter(message -> message.integer("seqId") >= start && message.integer("seqId") <= end).toList();
    }

    /** Of each room what comes after the last message that is held, the oldest first. */
    List<Doc> news(ToIntFunction<String> held)
    {
        return rooms.stream()
            .map(room -> room.pick("id", "founder", "members")
                             .setAll(Doc.of("type", 3, "roomName", room.text("name"), "firstSeqId", 1, "lastSeqId",
                                            room.list("messages").size(), "msg",
                                            messages(room.text("id"), held.applyAsInt(room.text("id")) + 1, Integer.MAX_VALUE))))
            .toList();
    }

    private Doc byId(String id)
    {
        return Doc.find(rooms, "id", id);
    }

    private Doc roomOf(Doc params)
    {
        return found(byId(params.text("id")));
    }

    private static List<String> texts(Doc params, String key)
    {
        return params.get(key) instanceof List<?> list ? list.stream().map(String::valueOf).toList() : List.of();
    }

    private Doc self()
    {
        return user().pick("uid", "name", "pic", "picVer");
    }

    private List<Doc> membersOf(Doc params)
    {
        List<Doc> members = new ArrayList<>();
        for (String uid : texts(params, "members"))
        {
            members.add(feature(Profiles.class).briefly(uid).pick("uid", "name", "pic", "picVer"));
        }
        require(!members.isEmpty());
        return members;
    }

    private Doc create(Doc params)
    {
        List<Doc> members = membersOf(params);
        members.add(0, self());
        Doc room = Doc.of("id", newUuid("room"), "name", params.text("name"), "founder", self().text("uid"),
                          "members", new ArrayList<>(members), "messages", new ArrayList<Doc>());
        rooms.add(room);
        tell(room, FOUNDED, members);
        if (!params.text("msg").isEmpty())
        {
            tell(room, SPOKE, params.text("msg"));
        }
        return room.pick("id");
    }

    private Doc quit(Doc room)
    {
        drop(room, self());
        rooms.remove(room);
        return tell(room, LEFT, List.of(self()));
    }

    private static void drop(Doc room, Doc member)
    {
        room.list("members").removeIf(one -> one.text("uid").equals(member.text("uid")));
    }

    private Doc message(Doc room, int kind, Object content)
    {
        return Doc.of("roomId", room.text("id"), "name", room.text("name"), "founder", room.text("founder"), "body",
                      Doc.of("type", kind, "msg", content), "senderUid", self().text("uid"), "senderName",
                      self().text("name"), "senderPic", self().text("pic"), "senderPicVer", self().integer("picVer"),
                      "time", Duration.ofMillis(now()).toSeconds(), "seqId", room.list("messages").size() + 1);
    }

    private Doc tell(Doc room, int kind, Object content)
    {
        return tell(room, message(room, kind, content));
    }

    private Doc tell(Doc room, Doc message)
    {
        room.list("messages").add(message);
        push("push.chat.room.msg", message);
        return new Doc();
    }

    /** As it lies in the store: a JSON text, whose values are texts but for the body. */
    private static String stored(Doc message)
    {
        Doc copy = message.copy();
        copy.replaceAll((key, value) -> key.equals("body") ? value : String.valueOf(value));
        return Json.write(copy);
    }

    private Doc summaryOf(Doc room)
    {
        List<Doc> messages = room.list("messages");
        return room.pick("id", "members").set("msg", stored(messages.get(messages.size() - 1)));
    }

    private Doc history(Doc params)
    {
        int first = params.integer("seqId");
        List<Doc> page = messages(params.text("id"), first, first + params.integer("count") - 1);
        return Doc.of("msg", page.stream().map(ChatRooms::stored).toList());
    }
}
