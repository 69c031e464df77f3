#pragma once

// True while windows come back that had stepped aside for another one. Their pages go on as the player left them:
//     void Enabled() override { if (!IsComingBack()) m_list->Forget(); FreshPage::Enabled(); }
bool IsComingBack();
