namespace ZARQ.EditorTools;

/// <summary>An object whose needs, such as its spoken lines, the content check reads.</summary>
public interface IValidator
{
    void Validate(bool verbose)
    {
    }

    /// <summary>For "VOData" the spoken lines; null for keys it doesn't know.</summary>
    object GetValue(string key) => null;
}
