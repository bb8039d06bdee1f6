namespace Roded.Saving.Cloud;

/// <summary>Hears of every value that is saved, to keep chosen ones elsewhere too.</summary>
public interface ICloudSaving
{
    void Save(string key, object value, bool isEncrypted);
}
