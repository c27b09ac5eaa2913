package org.glintbox.lib;

/** The accelerometer of a device that lies still until it is told to shake. All calls come on the GL thread. */
public final class MotionSensor
{
    private static final int JOLTS = 8;
    private static final int SAMPLES_OF_REST = 12;
    private static final float JOLT = 2.5f; // g

    private static boolean listening;
    private static long intervalMillis;
    private static long nextMillis;
    private static int samplesLeft;

    private MotionSensor()
    {
    }

    /** From the core; the interval in seconds. */
    public static void setListening(boolean on, float interval)
    {
        listening = on;
        intervalMillis = (long) (interval * 1000);
        nextMillis = 0;
        samplesLeft = 0;
    }

    /** To and fro, then rest. A shake that nobody listens to is lost. */
    public static void shake()
    {
        samplesLeft = listening ? JOLTS + SAMPLES_OF_REST : 0;
    }

    /** Before each frame: hands the core the next sample of a shake when one is due. */
    public static void sample(long millis)
    {
        if (samplesLeft == 0 || millis < nextMillis)
        {
            return;
        }
        nextMillis = millis + intervalMillis;
        float sideways = samplesLeft <= SAMPLES_OF_REST ? 0 : samplesLeft % 2 == 0 ? JOLT : -JOLT;
        --samplesLeft;
        nativeSample(sideways, 0, -1, millis);
    }

    /** In g. */
    private static native void nativeSample(float x, float y, float z, long millis);
}
