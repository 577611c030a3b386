#pragma once
// A small sign that the game is busy, over whatever is shown. It stays until each showing has had its hide.
#include "ui/panel/progresspanel.h"

namespace Tavik {

class MiniLoadingUI final : public WaitingPanel {
public:
    static MiniLoadingUI& instance();

    void showPanel(bool showLoadingBar) override;
    void hidePanel() override;

    void setLoadingProgress(float progress) { _loadingBar.setFill(progress); }
    // The bar follows all that were added since it came up.
    void addLoadingFuture(const Future<bool>& future);

private:
    MiniLoadingUI() = default;
    void showProgress(float progress) override { setLoadingProgress(progress); }

    SpriteElement _loadingBar{*this, "loadingBar"};
    List<Future<bool>> _futures;
    int _showingCount = 0;
};

}
