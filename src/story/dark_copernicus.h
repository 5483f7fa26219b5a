#pragma once

bool relay_to_tell_of();  // Viriv has repaired a relay in Copernicus and not talked about it yet
