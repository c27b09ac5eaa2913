package server.handlers;

import java.time.Duration;
import java.util.ArrayList;
import java.util.List;
import server.Doc;
import server.Feature;

/**
 * Members help the player's queues, one after the other and as often as his embassy allows; the last of them then asks
 * for help himself. Others have asked before.
 */
public final class AllianceHelp extends Feature
{
    static final int EMBASSY = 402000;
    private static final Duration PAUSE = Duration.ofSeconds(45);
    private static final int MOST_WAITING = 6;
    // Without an embassy
    private static final int FEWEST_HELPS = 3;
    private static final long LEAST_SAVED = 60; // seconds
    // Effects on an embassy's figures
    private static final int MORE_SAVED = 161;
    private static final int MORE_HELPS = 142;
    private static final int HELPS_PERCENT = 504;

    private final List<Doc> requests = new ArrayList<>(); // of others, which the player has not answered
    private final List<Doc> staminaRequests = new ArrayList<>(); // likewise
    private final List<Doc> ownRequests = new ArrayList<>();
    private boolean isNewMember = true;
    private int asked; // by members of their own accord

    @Override
    protected void register()
    {
        onMembership(() -> {
            isNewMember = true;
            List.of(requests, staminaRequests, ownRequests).forEach(List::clear);
            if (isMember())
            {
                after(Duration.ZERO, () -> push("push.al.update", Doc.of("alliance", feature(Alliances.class).own()
                    .pick("rallyPoint").set("helpcount", requests().size()))));
            }
        });
        on("al.callhelp", this::callHelp);
        on("al.showhelp", params -> {
            List<Doc> all = new ArrayList<>(requests());
            all.addAll(ownRequests);
            return Doc.of("helps", all);
        });
        on("al.renderhelp", params -> {
            requests().removeIf(request -> request.text("helpId").equals(params.text("helpId")));
            return new Doc();
        });
        on("al.helpall", params -> {
            requests().clear();
            return new Doc();
        });
        on("al.stamina.showhelp", params -> {
            requests();
            return Doc.of("helps", staminaRequests);
        });
        on("alliance.stamina.help", params -> {
            staminaRequests.removeIf(request -> request.text("uuid").equals(params.text("uuid")));
            push("push.al.stamina.help", Doc.of("helps", staminaRequests));
            return new Doc();
        });
        onLogIn(data -> {
            if (isMember())
            {
                data.doc("alliance").set("helpcount", requests().size());
            }
        });
    }

    private List<Doc> others()
    {
        return feature(Alliances.class).allies();
    }

    private List<Doc> requests()
    {
        require(isMember());
        if (isNewMember)
        {
            isNewMember = false;
            List<Doc> members = others();
            List<Doc> jobs = data("alliance").list("helpRequests");
            for (int i = 0; i < Math.min(jobs.size(), members.size()); i++)
            {
                requests.add(request(members.get(i)).setAll(jobs.get(i)));
            }
        }
        return requests;
    }

    private Doc request(Doc member)
    {
        return Doc.of("helpId", newUuid("help"), "senderId", member.text("uid"), "isValid", 1,
                      "stats", 1, "mainLv", 9, "allianceId", user().text("allianceId"))
            .setAll(member.pick("name", "pic", "picVer"));
    }

    /** Who gave stamina asks for some in return. */
    void askForStamina(String name)
    {
        if (!isMember())
        {
            return;
        }
        requests();
        Doc member = Doc.find(others(), "name", name);
        if (member != null && staminaRequests.isEmpty())
        {
            staminaRequests.add(request(member).setAll(Doc.of("uuid", newUuid("stamina"), "stats", 0, "curcnt", 0,
                                                              "maxcnt", 1, "type", 0, "record", List.of())));
            push("push.al.stamina.help", Doc.of("helps", staminaRequests));
        }
    }

    private Doc callHelp(Doc params)
    {
        require(isMember());
        Doc queue = feature(Queues.class).byUuid(params.text("queueId"));
        // A job that has just ended needs none.
        if (Queues.isBusy(queue) && queue.integer("isHelped") == 0)
        {
            queue.set("isHelped", 1);
            Doc job = queue.doc("itemObj");
            requests();
            Doc request = request(user())
                              .setAll(Doc.of("helpId", queue.text("uuid"), "stats", 0, "qType", queue.integer("type")))
                              .setAll(Doc.of("itemId", job.text("itemId"), "level", job.integer("level")))
                              .setAll(Doc.of("nowcount", 0, "maxcount", mostHelps()));
            ownRequests.removeIf(old -> old.text("helpId").equals(queue.text("uuid")));
            ownRequests.add(request);
            after(PAUSE, () -> help(queue, job, 1));
        }
        return new Doc();
    }

    private int mostHelps()
    {
        long helps = feature(Buildings.class).sumOf(EMBASSY, "para2");
        return helps == 0 ? FEWEST_HELPS : (int) (helps + effect(MORE_HELPS) + effect(HELPS_PERCENT) * 0.01 * helps);
    }

    private Duration savedByHelp()
    {
        long seconds = feature(Buildings.class).sumOf(EMBASSY, "para1");
        return Duration.ofSeconds(seconds == 0 ? LEAST_SAVED : seconds + (long) effect(MORE_SAVED));
    }

    /** The members take turns. */
    private void help(Doc queue, Doc job, int count)
    {
        Doc asked = ownRequests.stream().filter(request -> request.text("helpId").equals(queue.text("uuid")))
                        .findFirst().orElse(new Doc());
        int most = asked.integer("maxcount");
        if (most < count || queue.doc("itemObj") != job || feature(Queues.class).isOver(queue) || others().isEmpty())
        {
            ownRequests.remove(asked);
            return;
        }
        asked.set("nowcount", count);
        if (count == most)
        {
            ownRequests.remove(asked);
        }
        Doc helper = others().get((count - 1) % others().size());
        feature(Queues.class).hurry(queue, savedByHelp());
        push("push.al.help.update",
             queue.pick("type", "updateTime")
                 .setAll(Doc.of("queueId", queue.text("uuid"), "helpId", queue.text("uuid")))
                 .set("senderId", uid())
                 .setAll(Doc.of("itemId", job.text("itemId"), "level", job.integer("level")))
                 .setAll(Doc.of("helpName", helper.text("name"), "nowCount", count, "maxCount", most)));
        after(PAUSE, count < most ? () -> help(queue, job, count + 1) : () -> ask(helper));
    }

    /** Another one each time, and nobody while many wait for the player. */
    void askInTurn()
    {
        require(requests().size() < MOST_WAITING);
        List<Doc> idle = others().stream()
                             .filter(member -> requests.stream().noneMatch(
                                         request -> request.text("senderId").equals(member.text("uid"))))
                             .toList();
        require(!idle.isEmpty());
        ask(idle.get(asked % idle.size()));
    }

    private void ask(Doc member)
    {
        if (!isMember() || !others().contains(member))
        {
            return;
        }
        List<Doc> jobs = data("alliance").list("helpRequests");
        Doc request = request(member).setAll(jobs.get(asked++ % jobs.size()));
        requests().add(request);
        push("push.al.help.new", request);
    }
}
