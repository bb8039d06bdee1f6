namespace Roded.Audio.Interop;

/// <summary>On some systems a game can change the loudspeakers' settings. On this one it can't.</summary>
public static class NativeAudio
{
    public static void Init()
    {
    }

    public static void Close()
    {
    }

    public static void ForceSpeaker()
    {
    }

    public static bool AreHeadphonesPluggedIn() => false;

    public static void SetRingSilentSwitch(bool enable)
    {
    }
}
