// our choice: the server's paths are not documented
export const questionsIndex = '/quon-shop/v1/common/questions/index'
export const questionsView = '/quon-shop/v1/common/questions/view'
