/*
 * Plays the part of the Android dialog and spinner on a desktop, under the class names that
 * Plugin.Create is given. The setters don't touch a window that is already open; what they store
 * counts at the next run. There run closes the old window, creates a new one from a resource and
 * passes the stored values on. A press in the dialog closes it and goes to the proxy as an index.
 */
using Engine;
using Engine.Objects;
using Roded.Initialization;

namespace Roded.Platforms.Plugins;

/// <summary>A question above everything else in the window, in a look that needs nothing of the running game.</summary>
[PluginClass("com.roded.platforms.android.AndroidDialog")]
internal sealed class DesktopDialog
{
    private IDialogProxy _proxy;
    private NativeDialogWindow _window;
    private string _title = "";
    private string _message = "";
    private string[] _buttons = [];
    private bool _isCancelable = true;
    private bool _isDismissable = true;

    public void setProxy(IDialogProxy proxy) => _proxy = proxy;

    public void setCancelable(bool isCancelable) => _isCancelable = isCancelable;

    public void setDismissable(bool isDismissable) => _isDismissable = isDismissable;

    public void setMessage(string message) => _message = message ?? "";

    public void setTitle(string title) => _title = title ?? "";

    /// <summary>
    /// Undoes the join in AndroidNativeDialog.Show, so the delimiter must be the one used there:
    /// "Yes:No" with ":" gives two labels.
    /// </summary>
    public void setButtons(string labels, string delimiter) => _buttons = labels.Split(delimiter);

    public void run()
    {
        // Otherwise a second run would leave the first window open with nothing left here to close
        // it.
        dismiss();
        _window = InitializerUtility.CreateResourceInstance<NativeDialogWindow>("Initialization/NativeDialog");
        if (!Alive(_window))
        {
            // Without a window the question at least reaches the log; no button can be pressed
            // then, so the proxy hears nothing.
            EngineLog.Error($"{_title}: {_message}");
            return;
        }
        _window.Show(_title, _message, _buttons, _isCancelable && _isDismissable, OnPressed);
    }

    public void dismiss()
    {
        if (Alive(_window))
        {
            Destroy(_window.SceneObject);
        }
        _window = null;
    }

    private void OnPressed(int index)
    {
        // Comes before the callback because a button's action may show this dialog again, and a
        // later dismiss would close that new window.
        dismiss();
        _proxy?.OnButtonPressed(index);
    }
}

[PluginClass("com.roded.platforms.android.AndroidSpinnerDialog")]
internal sealed class DesktopSpinner
{
    private SceneObject _window;
    private bool _isOverlayVisible = true;

    /// <summary>This window calls nobody back.</summary>
    public void setProxy(object proxy)
    {
    }

    public void setOverlayVisible(bool isVisible) => _isOverlayVisible = isVisible;

    public void run()
    {
        dismiss();
        var window = InitializerUtility.CreateResourceInstance<NativeSpinnerWindow>("Initialization/NativeSpinner");
        // If the resource gives no window, the game goes on without a spinner and nothing is
        // logged here.
        if (Alive(window))
        {
            window.Show(_isOverlayVisible);
            _window = window.SceneObject;
        }
    }

    public void dismiss()
    {
        Destroy(_window);
        _window = null;
    }
}
