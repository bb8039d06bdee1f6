namespace Engine.Device;

/// <summary>The one opener for pages outside the game: http, https and mailto, nothing else.</summary>
public static class Links
{
    /// <summary>False when the address is none of these or nothing could open it.</summary>
    public static bool Open(string address) => false;
}
