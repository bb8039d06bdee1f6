namespace ZARQ.Audio;

/// <summary>Chooses from where the world is heard.</summary>
public static class AudioListenerManager
{
    public static void Register(AudioListenerHandler audioListener)
    {
    }

    public static void Unregister(AudioListenerHandler audioListener)
    {
    }

    public static void Refresh(AudioListenerHandler audioListener)
    {
    }
}
