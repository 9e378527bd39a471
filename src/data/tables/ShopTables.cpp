/*
 * Ties every row type of the shop header to a full class name given as text, and holds no logic of
 * its own. The text is a separate literal, so renaming a C++ struct leaves its registered name as
 * it was until the string changes too.
 */
#include "data/tables/ShopTables.h"

#include "engine/reflect/Describe.h"

namespace data {

REGISTER_CLASS(Shop, "Zarn.Vorn.Database.Shop");
REGISTER_CLASS(ShopProduct, "Zarn.Vorn.Database.ShopProduct");
REGISTER_CLASS(ProductPrice, "Zarn.Vorn.Database.ProductPrice");
REGISTER_CLASS(ReferenceObject, "Zarn.Vorn.Database.ReferenceObject");
REGISTER_CLASS(ShopPackage, "Zarn.Vorn.Database.ShopPackage");
REGISTER_CLASS(PackageDetail, "Zarn.Vorn.Database.PackageDetail");
REGISTER_CLASS(Package, "Zarn.Vorn.Database.Package");
REGISTER_CLASS(PackagePrice, "Zarn.Vorn.Database.PackagePrice");
REGISTER_CLASS(GachaponContainer, "Zarn.Vorn.Database.GachaponContainer");
REGISTER_CLASS(GachaponContainerPool, "Zarn.Vorn.Database.GachaponContainerPool");
REGISTER_CLASS(GachaponContainerTicket, "Zarn.Vorn.Database.GachaponContainerTicket");
REGISTER_CLASS(GachaponPoolData, "Zarn.Vorn.Database.GachaponPoolData");

}  // namespace data
