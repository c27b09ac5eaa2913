package server.handlers;

import java.time.Duration;
import java.util.List;
import server.Doc;
import server.Feature;

/** The player's contacts, and the friends who garrison his buildings. Whom he asks says yes after a while. */
public final class Friends extends Feature
{
    private static final int FRIEND = 1;
    private static final int STAR_FRIEND = 2;
    private static final int ASKED = 3;
    private static final int ASKING = 4;
    private static final Duration THINKING = Duration.ofSeconds(30);
    private static final Duration GARRISON = Duration.ofHours(4);

    private Doc book;

    @Override
    protected void register()
    {
        onNewPlayer(() -> book = data("friends"));
        on("contact.get", params -> book.pick("contactList"));
        on("contact.apply", this::apply);
        on("contact.accept", params -> change(params, ASKING, FRIEND));
        on("contact.favo", params -> change(params, FRIEND, STAR_FRIEND));
        on("contact.favo.cancel", params -> change(params, STAR_FRIEND, FRIEND));
        on("contact.desc", params -> contact(params.text("friendUid")).setAll(params.pick("description")));
        on("contact.delete", this::delete);
        on("friend.visit", this::visit);
        on("fb.friend.get", params -> Doc.of("contactList", List.of()));

        on("garrison.building", this::employ);
        on("fire.friendGarrison", this::fire);
        onLogIn(data -> data.setAll(garrisons()));
        onEffect(this::ofGarrisons);
    }

    List<Doc> contacts()
    {
        return book.list("contactList");
    }

    /** Without those who have yet to say yes. */
    List<Doc> friends()
    {
        return contacts().stream().filter(other -> other.integer("relation") <= STAR_FRIEND).toList();
    }

    private Doc contact(String uid)
    {
        return found(book.find("contactList", "uid", uid));
    }

    private Doc add(String uid)
    {
        Doc other = book.doc("stranger").copy()
                        .setAll(feature(Profiles.class).briefly(uid).pick("name", "pic", "abbr", "allianceId", "level", "power"))
                        .set("uid", uid).set("relation", ASKED);
        book.list("contactList").add(other);
        return other;
    }

    /** Nobody has to say yes. */
    void befriend(String uid)
    {
        Doc known = book.find("contactList", "uid", uid);
        Doc other = known == null ? add(uid) : known;
        if (other.integer("relation") > STAR_FRIEND)
        {
            push("push.contact.accepted", other.set("relation", FRIEND));
        }
    }

    private Doc apply(Doc params)
    {
        String uid = params.text("friendUid");
        if (book.find("contactList", "uid", uid) != null)
        {
            return change(params, ASKING, FRIEND);
        }
        Doc other = add(uid);
        after(THINKING, () -> {
            if (book.find("contactList", "uid", uid) == other)
            {
                push("push.contact.accepted", other.set("relation", FRIEND));
            }
        });
        return other;
    }

    private Doc change(Doc params, int from, int to)
    {
        Doc other = contact(params.text("friendUid"));
        require(other.integer("relation") == from);
        return other.set("relation", to);
    }

    private Doc delete(Doc params)
    {
        book.list("contactList").remove(contact(params.text("friendUid")));
        return new Doc();
    }

    private Doc visit(Doc params)
    {
        Doc other = contact(params.text("targetUid"));
        require(other.integer("isVisit") == 0);
        other.set("isVisit", 1).add("intimacy", 1);
        return Doc.of("contact", other);
    }

    // Garrisons

    /** Without those whose time is up. */
    private Doc garrisons()
    {
        player().list("garrisonFriends").removeIf(garrison -> garrison.number("endTime") <= now());
        return player().pick("garrisonFriends");
    }

    /** The table's row for a building; null when it takes no garrison. */
    private Doc offerOf(String uuid)
    {
        Doc building = player().find("building", "uuid", uuid);
        return rows("garrisonBuilding").stream()
            .filter(row -> building != null && row.integer("buildingtype") == building.integer("itemId"))
            .findFirst().orElse(null);
    }

    private Doc employ(Doc params)
    {
        Doc other = contact(params.text("friendUid"));
        Doc taken = garrisons();
        String uuid = params.text("uuid");
        // The game shows these refusals as they are.
        require(offerOf(uuid) != null && taken.find("garrisonFriends", "uuid", uuid) == null,
                "This building has no room for a friend.");
        require(taken.find("garrisonFriends", "friendUid", other.text("uid")) == null,
                "This friend is on duty already.");

        player().list("garrisonFriends").add(other.pick("name", "pic", "abbr", "level")
                                                 .setAll(params.pick("uuid", "friendUid"))
                                                 .set("endTime", now() + GARRISON.toMillis()));
        return garrisons();
    }

    private Doc fire(Doc params)
    {
        player().list("garrisonFriends").removeIf(garrison -> garrison.text("uuid").equals(params.text("uuid")));
        return garrisons();
    }

    private double ofGarrisons(int number)
    {
        double sum = 0;
        for (Doc garrison : garrisons().list("garrisonFriends"))
        {
            Doc offer = offerOf(garrison.text("uuid"));
            for (String effect : offer == null ? new String[0] : offer.text("effect").split("\\|"))
            {
                String[] parts = effect.split(";");
                if (Integer.parseInt(parts[0]) == number)
                {
                    sum += Math.max(garrison.integer("level"), 1) * Double.parseDouble(parts[1]);
                }
            }
        }
        return sum;
    }
}
