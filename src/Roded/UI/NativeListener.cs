using System.Collections.Generic;
using Engine.Objects;
using Roded.UI.Views.Dialogs;

namespace Roded.UI;

/// <summary>Hears from the system under the game, which finds it by the name of its object.</summary>
public abstract class NativeListener : SceneComponent
{
    public static T RegisterListener<T>() where T : NativeListener, new() => new SceneObject(typeof(T).Name).AddComponent<T>();

    /// <summary>Both parameters are keys of texts.</summary>
    public static void BuildDialogBox(string confirmButtonText, string message)
    {
        var builder = new DialogBuilder { IsLocalized = true, ConfirmButtonText = confirmButtonText, MessageText = message };
        builder.Confirmed += static () => TriggerFlowAction(FlowActions.Close, null);
        builder.ShowDialog();
    }

    public static void TriggerFlowAction(string action, Dictionary<string, object> parameters) => DialogBuilder.TriggerFlowAction(action, parameters);

    public static class FlowActions
    {
        public const string Close = "CLOSE";
    }
}
