namespace Engine.Device;

/// <summary>
/// Small values by key that outlive the game: numbers and texts. Reading with another type gives the fallback.
/// </summary>
public static class Preferences
{
    public static int GetInt(string key, int fallback = 0) => fallback;
    public static float GetFloat(string key, float fallback = 0) => fallback;
    public static string GetText(string key, string fallback = "") => fallback;

    public static void SetInt(string key, int value)
    {
    }

    public static void SetFloat(string key, float value)
    {
    }

    public static void SetText(string key, string value)
    {
    }

    public static bool Has(string key) => false;

    public static void Delete(string key)
    {
    }

    public static void DeleteAll()
    {
    }

    /// <summary>Writes them now; the engine does it by itself at the end and ten seconds after a change.</summary>
    public static void Save()
    {
    }
}
