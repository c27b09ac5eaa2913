package server.handlers;

import java.time.Duration;
import java.util.List;
import server.Doc;
import server.Feature;

/** Lasting effects, such as a shield or a look of the city. The player's "effectState" has the end of each. */
public final class Statuses extends Feature
{
    /** The first is a new player's, which no item gives. */
    private static final List<String> SHIELDS = List.of("500000", "500001", "500002", "500003", "500004");
    private static final int LOOK = 100; // a "type2"
    private static final Duration WARNING = Duration.ofMinutes(10); // before a beginner's shield ends

    @Override
    protected void register()
    {
        onNewPlayer(this::warnBeginner);
        on("show.status.item", params -> Doc.of("statusItems", running().stream().map(this::describe).toList()));
        on("status.remove", this::remove);
    }

    /** In time to raise another shield, unless his own has gone before. */
    private void warnBeginner()
    {
        String shield = SHIELDS.get(0);
        long end = ends().number(shield);
        if (end <= now())
        {
            return;
        }
        at(end - WARNING.toMillis(), () -> {
            if (ends().number(shield) == end)
            {
                feature(Mails.class).deliver(
                    Doc.of("type", Mails.PLAIN, "itemIdFlag", 1, "title", "101400", "contents", "137435",
                           "detail", Doc.of("contents", "105719|" + end)));
            }
        });
    }

    /** It takes the place of another of its group. Gives what the use of an item tells of it. */
    public Doc begin(int id)
    {
        ends().keySet().removeIf(other -> ends().number(other) <= now()); // the game reads an old shield for a new one
        Doc status = row(id);
        Doc effects = new Doc();
        for (Doc other : running())
        {
            if (other.integer("id") != id && other.integer("group") / 100 == status.integer("group") / 100)
            {
                ends().remove(other.text("id"));
                effects.set("oldStatus", other.text("id"));
            }
        }
        long end = now() + status.number("time") * 1000;
        ends().set(status.text("id"), end);
        at(end, () -> { }); // whoever watches for changes looks again then
        if (status.has("effNum"))
        {
            Doc effect = status.pick("effNum", "effVal").set("stateId", id);
            player().list("status").removeIf(other -> other.integer("stateId") == id);
            player().list("status").add(effect);
            effects.set("status", List.of(effect));
        }
        return effects.set("effectState", Doc.of("startTime", now(), id, end));
    }

    private Doc ends()
    {
        return player().doc("effectState");
    }

    private List<Doc> running()
    {
        return rows("status").stream().filter(status -> ends().number(status.text("id")) > now()).toList();
    }

    /** What the city wears on the map, and until when; nothing for a usual one. */
    Doc look()
    {
        return running().stream().filter(status -> status.integer("type2") == LOOK).findFirst()
            .map(status -> Doc.of("sid", status.integer("id"), "set", ends().number(status.text("id")) / 1000))
            .orElseGet(Doc::new);
    }

    /** When the city's shield ends; 0 while it has none. */
    public long shieldEnd()
    {
        return SHIELDS.stream().mapToLong(ends()::number).filter(end -> end > now()).max().orElse(0);
    }

    /** The wall has grown to where a beginner is safe no longer. */
    void endBeginnersShield()
    {
        ends().remove(SHIELDS.get(0));
    }

    /** False when there was none. */
    public boolean breakShield()
    {
        boolean wasShielded = shieldEnd() > 0;
        SHIELDS.forEach(ends()::remove);
        return wasShielded;
    }

    private Doc describe(Doc status)
    {
        long end = ends().number(status.text("id"));
        return status.pick("type2").set("startTime", end - status.number("time") * 1000).set("endTime", end);
    }

    private Doc remove(Doc params)
    {
        ends().remove(params.text("statusId"));
        return new Doc();
    }
}
