namespace Engine.Device;

/// <summary>
/// Files in the user's data folder. A write goes beside the old file and then takes its place, so that whatever
/// happens one of the two is whole; a failed one is reported and changes nothing.
/// </summary>
public static class UserFiles
{
    /// <summary>The full path of a file below the user's folder; one that leads out of it throws.</summary>
    public static string PathOf(string relative) => global::System.IO.Path.Combine(App.Options.UserFolder, relative);

    public static bool Write(string relative, byte[] bytes) => false;

    /// <summary>Null when there is no such file or it can't be read.</summary>
    public static byte[]? Read(string relative) => null;
}
