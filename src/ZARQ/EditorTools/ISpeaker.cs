using System.Collections.Generic;

namespace ZARQ.EditorTools;

/// <summary>Something that speaks: the content check asks it for its lines.</summary>
public interface ISpeaker : IValidator
{
    List<VOData> GetVODataList();

    void IValidator.Validate(bool verbose)
    {
    }

    object IValidator.GetValue(string key) => key == PrefabVOData.VODataKey ? GetVODataList() : null;
}
