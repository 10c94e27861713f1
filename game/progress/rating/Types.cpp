#include "game/progress/rating/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "game/progress/rating/RateAppGameService.h"
#include "game/progress/rating/RatingPopups.h"

namespace Veskar::Mirel::Game {

void RegisterRatingTypes(TypeRegistry& types) {
    types.Add<FMFeedbackPopup>();
    types.Add<FMRateUsPopup>();
    types.Add<RateAppData>();
}

}  // namespace Veskar::Mirel::Game
