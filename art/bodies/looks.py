"""The assets of hair styles and uniforms, one for each colour that the tables sell them in."""
from .files import element, write
from .paint import table

GENDERS = "Male", "Female"


def make():
    for row in table("ObjectColor"):
        folder, look = row["asset_path"].split("/")[1:]
        icon = f"Picture/Icon/{folder}/{look}"
        models = [element("item", Gender=gender, ModelBody=f"Uniform{look}{gender}", ItemSprite=icon)
                  for gender in GENDERS if folder == "Uniform"]
        write(row["asset_path"] + ".xml",
              element("VornActorItemObject", models and element("CharacterModelList", *models),
                      ObjectId=row["object_id"],
                      ObjectName=folder + look, ItemSprite=icon, IsShape="true",
                      RarityObject="ScriptableObject/Rarity/ItemRarity"))
