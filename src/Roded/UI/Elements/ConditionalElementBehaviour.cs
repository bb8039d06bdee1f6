namespace Roded.UI;

/// <summary>Decides by itself whether it can be seen.</summary>
public abstract class ConditionalElementBehaviour : UIElementBehaviour
{
    protected abstract bool ShouldShow();

    public void Refresh()
    {
        if (ShouldShow())
        {
            Show();
        }
        else
        {
            Hide();
        }
    }
}
