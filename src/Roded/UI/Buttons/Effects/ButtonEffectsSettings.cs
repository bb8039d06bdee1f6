using System;
using System.Collections;
using System.Globalization;

namespace Roded.UI;

/// <summary>The settings of a button's effects that the configuration can change.</summary>
public sealed class ButtonEffectsSettings
{
    private readonly string _flowAction = "";
    private readonly bool? _useAgeGate;

    /// <param name="json">Null leaves everything as it is.</param>
    public ButtonEffectsSettings(Hashtable json)
    {
        if (json is null)
        {
            return;
        }
        if (json.ContainsKey("FlowAction"))
        {
            _flowAction = json["FlowAction"] switch
            {
                null => null,
                IConvertible value => value.ToString(CultureInfo.InvariantCulture),
                _ => "",
            };
        }
        _useAgeGate = json["UseAgeGate"] as bool?;
    }

    /// <summary>Replaces the effect's own, unless it is empty.</summary>
    public string FlowAction => _flowAction;

    /// <summary>Changes the flag only if the configuration says something about it.</summary>
    public void UseAgeGate(ref bool useAgeGate) => useAgeGate = _useAgeGate ?? useAgeGate;
}
