using System.Collections.Generic;

namespace ZARQ.EditorTools;

/// <summary>An object with spoken lines, which the content check reads.</summary>
public interface ISpeaker : IValidator
{
    List<VOData> GetVODataList();

    void IValidator.Validate(bool verbose)
    {
    }

    object IValidator.GetValue(string key) => key == PrefabVOData.VODataKey ? GetVODataList() : null;
}
