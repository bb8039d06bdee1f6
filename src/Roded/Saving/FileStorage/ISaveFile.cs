namespace Roded.Saving.FileStorage;

/// <summary>A file that keeps values by their keys.</summary>
public interface ISaveFile
{
    string FilePath { get; }

    bool ContainsKey(string key);

    /// <summary>Reads the file.</summary>
    void Load();

    float Load(string key, float defaultValue);

    int Load(string key, int defaultValue);

    string Load(string key, string defaultValue);

    void Remove(string key);

    /// <summary>Writes the file.</summary>
    bool Save();

    void Save(string key, object value);
}
