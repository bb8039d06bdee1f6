namespace ZARQ.EditorTools;

/// <summary>Something that the content check asks what it needs, such as the lines it may speak.</summary>
public interface IValidator
{
    void Validate(bool verbose);

    /// <summary>For "VOData" the spoken lines; null for keys it doesn't know.</summary>
    object GetValue(string key);
}
