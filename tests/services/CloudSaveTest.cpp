#include "services/platform/CloudKitSaveMetaData.h"

using N_platform::CloudKitSaveMetaData;

TEST(CloudSave, IsToldAsOneLineOfText) {
  const std::string text = "METADATA,a,5,d,";
  CloudKitSaveMetaData save;
  save.Deserialize(text);
  EXPECT_EQ(save.SaveName, "a");
  EXPECT_EQ(save.SaveTimeUTC - std::chrono::sys_days(std::chrono::year(1601) / 1 / 1),
            engine::Ticks(5));
  EXPECT_EQ(save.OriginDevice, "d");
  EXPECT_EQ(save.Serialize(), text);

  for (const char* other : {"", "METADATA,a", "METADATA,a,soon,d,"}) {
    EXPECT_THROW(save.Deserialize(other), std::exception) << other;
  }
  EXPECT_EQ(save.Serialize(), text);
}
