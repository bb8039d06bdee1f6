using Roded.Flow;
using Roded.UI;

namespace ZARQ.UI;

/// <summary>Lets all elements below it come in their own ways when their screen opens.</summary>
public sealed class ShowsWithView : ViewComponent
{
    public override void OnViewOpened()
    {
        foreach (var part in GetComponentsInChildren<IShowable>())
        {
            part.Show();
        }
    }
}
