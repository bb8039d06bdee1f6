/*
 * When its page opens, asks the video service whether a film is due and shows it if so; without a
 * service nothing happens.
 */
using Roded.Flow;
using Roded.Services;

namespace Roded.PromoVideos;

/// <summary>On a page where a film may greet the player.</summary>
public sealed class PromotionalComponent : ViewComponent
{
    public override void OnViewOpened()
    {
        if (CoreServices.Get<PromotionalVideoService>() is { } service)
        {
            service.PrepareCompleted += OnPrepared;
            service.Prepare();
            // Left on, the handler would run again at a later Prepare and call Show once more.
            service.PrepareCompleted -= OnPrepared;

            void OnPrepared(bool isDue)
            {
                if (isDue)
                {
                    service.Show();
                }
            }
        }
    }
}
