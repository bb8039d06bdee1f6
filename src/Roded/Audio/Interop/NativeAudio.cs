namespace Roded.Audio.Interop;

/// <summary>What some systems let a game do with their loudspeakers. This one leaves it to the player.</summary>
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
