using System;
using System.Collections.Generic;
using Engine.Objects;
using Roded.Flow;

namespace Roded.UI;

/// <summary>Lets a button lead to another screen.</summary>
public sealed class FlowButtonEffect : ZUIButtonEffect
{
    [Authored]
    private string _action;

    /// <summary>Handed to the screen that opens.</summary>
    public SerializeableKeyValuePair[] Parameters = [];

    [Serializable]
    public sealed class SerializeableKeyValuePair
    {
        [Authored]
        private string _key;

        [Authored]
        private string _value;

        public string Key => _key;

        public string Value => _value;
    }

    public string Action
    {
        get => _action;
        set => _action = value;
    }

    public static void TriggerFlowAction(string action, SerializeableKeyValuePair[] parameters)
    {
        if (!string.IsNullOrEmpty(action))
        {
            FlowManager.Existing?.TriggerAction(action, ToDictionary(parameters), null, LoadMode.Additive);
        }
    }

    /// <summary>Null when there are none. Every pair needs a key of its own.</summary>
    public static Dictionary<string, object> ToDictionary(SerializeableKeyValuePair[] parameters)
    {
        if (parameters is null || parameters.Length < 1)
        {
            return null;
        }
        var dictionary = new Dictionary<string, object>();
        foreach (var parameter in parameters)
        {
            dictionary.Add(parameter.Key, parameter.Value);
        }
        return dictionary;
    }

    protected override void OnButtonReleased(IZUIButton button) => TriggerFlowAction(_action, Parameters);

    protected override void OnConfigurationUpdated(RodedUIConfiguration configuration)
    {
        if (Alive(configuration) && configuration.ButtonEffectsSettings.TryGetValue(ConfigID, out var settings) && !string.IsNullOrEmpty(settings.FlowAction))
        {
            _action = settings.FlowAction;
        }
    }
}
