package server.handlers;

import java.time.Duration;
import java.util.ArrayList;
import java.util.Comparator;
import java.util.List;
import server.Feature;

/**
 * When others act of their own accord. Each of their stories is a handler like Attacks.java, which says in register():
 *
 *     happens("feud", params -> ...);
 *     feature(Stories.class).threat("feud", Stories.Threat.ATTACK);
 *
 * Nobody acts in the player's first minutes. One threat comes at a time, never under a shield or to a ruined city, and then
 * there is peace for a while. Of several that are due, the one that has rested longest begins; when it refuses, the next.
 */
public final class Stories extends Feature
{
    /** By what a player has to have, to be in for it. */
    public enum Threat
    {
        RAID(3), // nothing is lost
        ATTACK(4);

        private final int castle;

        Threat(int castle)
        {
            this.castle = castle;
        }
    }

    private static final class Story
    {
        String name;
        Threat threat; // else null, and it begins so often:
        Duration pause = Duration.ZERO;
        long begun;
    }

    /** How long before its arrival a threat is announced, at least. */
    public static final Duration NOTICE = Duration.ofMinutes(5);
    private static final Duration FIRST_PEACE = Duration.ofMinutes(10);
    private static final Duration PEACE = Duration.ofMinutes(30); // from one threat's arrival to the next's beginning
    private static final Duration REST = Duration.ofMinutes(5); // after a threat's arrival
    private static final Duration GRACE = Duration.ofMinutes(1); // for a planned one to begin

    private final List<Story> stories = new ArrayList<>();
    private long begun;
    private String expected = ""; // the threat that has been planned, for which others wait until then:
    private long waitEnd;
    private long busyEnd; // the player is needed elsewhere until then

    @Override
    protected void register()
    {
        onNewPlayer(() -> begun = now());
        onLeisure(() -> {
            if (now() >= begun + FIRST_PEACE.toMillis())
            {
                stories.sort(Comparator.comparingLong(story -> story.begun));
                List.copyOf(stories).forEach(this::beginIfDue);
            }
        });
    }

    /** What happens under that name is a threat to the player. */
    public void threat(String name, Threat threat)
    {
        add(name).threat = threat;
    }

    /** What happens under that name harms nobody, and may begin so often. */
    public void pastime(String name, Duration pause)
    {
        add(name).pause = pause;
    }

    /** It will want to begin then, and no other threat comes in between. */
    public void plan(String name, long time)
    {
        expected = name;
        waitEnd = time + GRACE.toMillis();
    }

    /** For what needs the player elsewhere: it has to end before the next threat, unless none can reach him. */
    boolean leaveTimeFor(Duration time)
    {
        boolean isOver = now() >= feature(OthersMarches.class).lastArrival() + REST.toMillis();
        return hasCity() && isOver && (now() + time.toMillis() <= nextThreat() || !isInReach(Threat.RAID));
    }

    /** It has begun; no threat does until it ends, even if the player's shield ends before. */
    void keepFree(Duration time)
    {
        busyEnd = now() + time.toMillis();
    }

    private Story add(String name)
    {
        Story story = new Story();
        story.name = name;
        stories.add(story);
        return story;
    }

    private void beginIfDue(Story story)
    {
        boolean isDue = story.threat == null ? now() >= story.begun + story.pause.toMillis()
                                             : mayThreaten(story.threat) && (now() > waitEnd || story.name.equals(expected));
        if (isDue && letHappen(story.name))
        {
            story.begun = now();
        }
    }

    private boolean mayThreaten(Threat threat)
    {
        return isInReach(threat) && now() >= Math.max(nextThreat(), busyEnd);
    }

    private boolean isInReach(Threat threat)
    {
        return hasCity() && castleLevel() >= threat.castle && feature(Statuses.class).shieldEnd() == 0;
    }

    /** Which is neither ruined nor in another kingdom. */
    private boolean hasCity()
    {
        return city() != 0 && !feature(ServerWars.class).isAway();
    }

    /** Not before. */
    private long nextThreat()
    {
        long lastBegun =
            stories.stream().filter(story -> story.threat != null).mapToLong(story -> story.begun).max().orElse(0);
        return Math.max(lastBegun, feature(OthersMarches.class).lastArrival()) + PEACE.toMillis();
    }
}
